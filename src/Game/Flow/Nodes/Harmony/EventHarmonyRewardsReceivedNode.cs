namespace Bramblemane.Game;

/// <summary>The player has received what a level of a harmony gives.</summary>
public sealed class EventHarmonyRewardsReceivedNode : FlowBaseEventManagerNode<Harmony.RewardsReceived>
{
    public const int Undefined = -1;

    public Input<Harmony> Harmony;
    public Input<int> Level = Undefined;
    public RunnerOutput OnReceived;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.RewardsReceived ev)
    {
        if ((Harmony.Read() is not { } harmony || harmony == ev.Harmony) && (Level.Read() is var level && (level == Undefined || level == ev.Level)))
        {
            ExecutePort(OnReceived);
        }
    }
}
