namespace Bramblemane.Game;

/// <summary>Holds the player in place, in the saddle too, or lets the player go.</summary>
public sealed class TogglePlayerMovementNode : FlowRunnerNode
{
    public Input<bool> MoverEnabled;

    [RunnerInput]
    public void OnRun()
    {
        if (GameLevel.Instance?.Player is { } player)
        {
            player.Controller.MoverEnabled = MoverEnabled.Read();
        }
    }
}
