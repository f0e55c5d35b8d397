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
        var asking = GetFlowNeedle();
        var manager = _sequenceManager.Get ?? throw NodeError("There is no SequenceManager.");
        manager.Enqueue(
            Priority ?? throw NodeError("Priority is not set."),
            id => ContinuePort(new SequenceFlowNeedle(asking, manager, id), OnStart));
    }

    protected override void Check(ContentCheck check) =>
        check.Require(Graph.LeadsTo<SequenceStopNode>(this), NodeName, "takes a turn that no SequenceStopNode behind it gives back");

    /// <summary>Holds a turn. It is given back once: by a stop node, or when its chain fails or its runner is stopped.</summary>
    public sealed class SequenceFlowNeedle : FlowNeedle, IDisposable
    {
        private readonly SequenceManager _manager;
        private readonly int _id;
        private bool _isUsed;
        private bool _hasFailed;

        public SequenceFlowNeedle(FlowNeedle asking, SequenceManager manager, int id)
            : base(asking.State, asking.Overrides, asking)
        {
            _manager = manager;
            _id = id;
            if (State.Owner is { IsActive: true })
            {
                State.StartRoutine(CoHold());
            }
            else
            {
                Dispose();
            }
        }

        public void Dispose()
        {
            if (_isUsed)
            {
                return;
            }

            _isUsed = true;
            _manager.Finish(_id);
        }

        protected internal override void OnChainFailed() => _hasFailed = true;

        /// <summary>Whatever ends the runner's coroutines ends the waits of the turn's chain, and this with them.</summary>
        private IEnumerator<Wait?> CoHold()
        {
            using (this)
            {
                yield return Wait.Until(() => _isUsed || _hasFailed);
            }
        }
    }
}
