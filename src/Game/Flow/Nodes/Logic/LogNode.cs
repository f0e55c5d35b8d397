namespace Bramblemane.Game;

/// <summary>Reads a text, so that what the text is made of is worked out, and ends the chain.</summary>
public sealed class LogNode : FlowRunnerNode
{
    public Input<string> Text = "";

    [RunnerInput]
    public void OnRun() => Text.Read();
}
