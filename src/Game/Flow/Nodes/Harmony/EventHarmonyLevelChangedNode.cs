namespace Bramblemane.Game;

/// <summary>A harmony has reached a level.</summary>
public sealed class EventHarmonyLevelChangedNode : FlowBaseEventManagerNode<Harmony.LevelChangedEvent>
{
    public const int Undefined = -1;

    public Input<Harmony> Harmony;
    public Input<int> Level = Undefined;
    public RunnerOutput OnEvent;

    [Output]
    public int PreviousLevel => GetEventData().PrevLevel;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.LevelChangedEvent ev)
    {
        if ((Harmony.Read() is not { } harmony || harmony == ev.Harmony) && (Level.Read() is var level && (level == Undefined || level == ev.Level)))
        {
            ExecutePort(OnEvent);
        }
    }
}
