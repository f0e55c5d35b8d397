namespace Bramblemane.Game;

/// <summary>Goes one of several ways by chance.</summary>
public sealed class RandomOutcomeNode : FlowRunnerNode
{
    public RandomOutcomeWeightNode[] Weights = [];

    [RunnerInput]
    public void Run() => Weighter.Weigh(Weights, node => node.ConditionalWeight)?.Execute();
}
