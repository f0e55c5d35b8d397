namespace Bramblemane.Game;

/// <summary>Holds the player in place, in the saddle too, or lets the player go; so does the end of the graph.</summary>
public sealed class TogglePlayerMovementNode : FlowRunnerNode
{
    public Input<bool> MoverEnabled;

    [RunnerInput]
    public void OnRun()
    {
        if (Player?.Controller is not { } controller)
        {
            return;
        }

        FlowHold.ForgetAll(FlowHold.Kind.Movement);
        var isEnabled = MoverEnabled.Read();
        controller.MoverEnabled = isEnabled;
        if (!isEnabled)
        {
            FlowHold.Take(GetFlowState(), FlowHold.Kind.Movement, () => controller.OrNone()?.MoverEnabled = true);
        }
    }
}
