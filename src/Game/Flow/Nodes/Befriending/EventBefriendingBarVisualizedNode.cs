/*
 * Runs OnEvent when the bar is shown for the chosen harmony.
 */
namespace Bramblemane.Game;

/// <summary>The bar of a new friendship is shown.</summary>
public sealed class EventBefriendingBarVisualizedNode : FlowBaseEventManagerNode<BefriendingScene.BefriendingBarVisualized>
{
    /// <summary>
    /// Left null, it lets the event through whatever its harmony.
    /// </summary>
    public Harmony? Harmony;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.BefriendingBarVisualized ev)
    {
        if (Harmony is null || Harmony == ev.Harmony)
        {
            ExecutePort(OnEvent);
        }
    }
}
