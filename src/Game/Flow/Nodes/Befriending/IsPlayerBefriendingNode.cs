namespace Bramblemane.Game;

/// <summary>Whether the player is befriending an animal at the moment.</summary>
public sealed class IsPlayerBefriendingNode : FlowBaseNode
{
    private readonly Injected<BefriendingManager> _befriendingManager = new();

    [Output]
    public bool IsPlayerBefriending =>
        _befriendingManager.Required.State == BefriendingManager.BefriendingState.InsideTriggerBefriending;
}
