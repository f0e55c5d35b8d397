namespace Bramblemane.Game;

/// <summary>The bar of a new friendship has reached one of its dots.</summary>
public sealed class EventBefriendingBarLevelDotReachedNode : FlowBaseEventManagerNode<BefriendingScene.NewLevelDotReached>
{
    public Harmony? Harmony;

    /// <summary>Whether the dot must begin a new tier; left out, it does not matter.</summary>
    public NewTierReached NewTier;

    public int Level;
    public RunnerOutput OnEvent;

    public enum NewTierReached
    {
        Undefined,
        True,
        False,
    }

    protected override void HandleEvent(BefriendingScene.NewLevelDotReached ev)
    {
        if ((Harmony is null || Harmony == ev.Harmony)
            && Fits(Level, ev.Level)
            && NewTier != (ev.NewTierReached ? NewTierReached.False : NewTierReached.True))
        {
            ExecutePort(OnEvent);
        }
    }
}
