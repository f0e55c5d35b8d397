namespace Bramblemane.Game;

/// <summary>The player has received what a level of a harmony gives.</summary>
public sealed class EventHarmonyRewardsReceivedNode : HarmonyLevelEventNode<Harmony.RewardsReceived>
{
    public RunnerOutput OnReceived;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.RewardsReceived ev) => ExecuteFor(ev.Harmony, ev.Level, OnReceived);
}
