namespace Bramblemane.Game;

/// <summary>The bar of a new friendship has reached one of its dots.</summary>
public sealed class EventBefriendingBarLevelDotReachedNode : FlowBaseEventManagerNode<BefriendingScene.NewLevelDotReached>
{
    public const int AnyLevel = -1;

    public Harmony? Harmony;

    /// <summary>Whether the dot must begin a new tier; left out, it does not matter.</summary>
    public bool? NewTier;

    public int Level;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.NewLevelDotReached ev)
    {
        if ((Harmony is null || Harmony == ev.Harmony)
            && (Level == AnyLevel || Level == ev.Level)
            && (NewTier is null || NewTier == ev.NewTierReached))
        {
            ExecutePort(OnEvent);
        }
    }
}
