namespace Bramblemane.Game;

/// <summary>Runs the graph of one open task.</summary>
public sealed class FlowGraphTaskRunner : FlowGraphQuest2RunnerBehaviour
{
    private OpenTaskNode _entry = null!;
    private QuestAreaMarker[] _markers = [];
    private QuestAreaMarker? _standsIn;

    public Quest2BaseTaskAsset Task { get; private set; } = null!;

    /// <summary>Whether it waits for the player to turn to the task's actor or objective.</summary>
    public bool AwaitsTurningTo => _entry.OnTurnedTo.IsConnected;

    public void Setup(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        Task = task;
        _entry = task.DoneBy!.FindNode<OpenTaskNode>()!;

        // The quest may bring out a marker only after its task has opened.
        _markers = _entry.OnArrived.IsConnected
            ? [.. SceneLoader.FindAll<QuestAreaMarker>(inactiveToo: true).Where(marker => marker.Area == task.Area)]
            : [];
        Setup(quest, task.DoneBy, quest.GraphOverrides);
        _entry.Open(this);
    }

    /// <param name="number">Which of the task's several things it is.</param>
    public void TurnTo(int number) => _entry.TurnTo(this, number);

    protected override void OnStep()
    {
        if (_markers.Length == 0 || GameLevel.Instance?.Player is not { } player)
        {
            return;
        }

        var before = _standsIn;
        _standsIn = null;
        foreach (var marker in _markers)
        {
            _standsIn = marker.SceneObject.IsActive && marker.Contains(player.Transform.Position) ? marker : _standsIn;
        }

        if (_standsIn is not null && _standsIn != before && (Task as Quest2CounterTaskAsset)?.HasCounted(_standsIn.Number) != true)
        {
            _entry.Arrive(this, _standsIn.Number);
        }
    }
}
