namespace Bramblemane.Game;

/// <summary>Waits for a turn among all that wants the whole screen; everybody else waits until <see cref="SequenceStopNode"/>.</summary>
public sealed class SequenceStartNode : FlowRunnerNode
{
    private readonly Injected<SequenceManager> _sequenceManager = new();

    [Required]
    public SequenceOrderAsset? Priority;

    [Later]
    public RunnerOutput OnStart;

    [RunnerInput]
    public void Start()
    {
        var priority = Priority ?? throw NodeError("Priority is not set.");
        var turn = new SequenceFlowNeedle(GetFlowNeedle(), _sequenceManager.Get ?? throw NodeError("There is no SequenceManager."));
        turn.Ask(priority, () => ContinuePort(turn, OnStart));
    }

    protected override void Check(ContentCheck check) =>
        check.Require(Graph.LeadsTo<SequenceStopNode>(this), NodeName, "takes a turn that no SequenceStopNode behind it gives back");

    /// <summary>
    /// Waits for a turn and holds it. The wait ends when the runner is stopped, as all its waits do. The turn is given back once:
    /// by a stop node, or when its chain fails or its runner is stopped.
    /// </summary>
    public sealed class SequenceFlowNeedle(FlowNeedle asking, SequenceManager manager)
        : FlowNeedle(asking.State, asking.Overrides, asking), IDisposable
    {
        private int? _id;
        private bool _hasEnded;
        private bool _hasFailed;

        public void Dispose()
        {
            if (_hasEnded)
            {
                return;
            }

            _hasEnded = true;
            if (_id is { } id)
            {
                manager.Finish(id);
            }
        }

        internal void Ask(SequenceOrderAsset priority, Action onStart)
        {
            if (State.Owner is not { IsActive: true })
            {
                return;
            }

            State.StartRoutine(CoHold());
            manager.Enqueue(priority, id =>
            {
                if (_hasEnded)
                {
                    manager.Finish(id);
                    return;
                }

                _id = id;
                onStart();
            });
        }

        protected internal override void OnChainFailed() => _hasFailed = true;

        /// <summary>Whatever ends the runner's coroutines ends this with them.</summary>
        private IEnumerator<Wait?> CoHold()
        {
            using (this)
            {
                yield return Wait.Until(() => _hasEnded || _hasFailed);
            }
        }
    }
}
