namespace Bramblemane.Game;

/// <summary>The scene that seals a new friendship begins or ends.</summary>
public sealed class EventOnBefriendingSceneToggleNode : FlowBaseEventManagerNode<BefriendingScene.OnBefriendingScene>
{
    /// <summary>Undefined stands for both.</summary>
    public BefriendingScene.BefriendingSceneToggle RequiredSceneToggle;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.OnBefriendingScene ev)
    {
        if (RequiredSceneToggle == BefriendingScene.BefriendingSceneToggle.Undefined || RequiredSceneToggle == ev.BefriendingSceneToggle)
        {
            ExecutePort(OnEvent);
        }
    }
}
