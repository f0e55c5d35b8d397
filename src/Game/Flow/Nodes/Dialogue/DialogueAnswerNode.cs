namespace Bramblemane.Game;

/// <summary>What the answers to a line share.</summary>
public abstract class DialogueAnswerNode : FlowRunnerNode
{
    public Input<LocalizationKey> Text;

    /// <summary>Leaves the answer out this time.</summary>
    public Input<bool> SkipOption;

    public RunnerOutput OnOption;

    public void Select(FlowNeedle needle) => ContinuePort(needle, OnOption);
}
