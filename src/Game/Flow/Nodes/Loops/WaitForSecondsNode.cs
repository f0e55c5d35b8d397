namespace Bramblemane.Game;

/// <summary>Goes on after some time, which stands still while the game is paused.</summary>
public sealed class WaitForSecondsNode : FlowRunnerNode
{
    public Input<float> Seconds;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun() => ContinuePortAfter(Wait.Seconds(Seconds.Read()), OnComplete);
}
