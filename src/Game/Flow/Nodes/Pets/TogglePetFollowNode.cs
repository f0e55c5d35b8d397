namespace Bramblemane.Game;

/// <summary>Lets the player's companion stay where it is, or follow again.</summary>
public sealed class TogglePetFollowNode : FlowRunnerNode
{
    public Input<bool> FollowEnabled;

    [RunnerInput]
    public void OnRun() => GameLevel.Instance?.ActiveCompanion.OrNone()?.SetFollowActive(FollowEnabled.Read());
}
