namespace Bramblemane.Game;

/// <summary>Leaves the reward to a graph.</summary>
public sealed class RewardFlowRunner : RewardGiver
{
    [Authored]
    [Required]
    private FlowGraph _graph = null!;

    protected override void OnGive() => SceneObject.Add<FlowGraphAddComponentBehaviour>().Init(_graph);
}
