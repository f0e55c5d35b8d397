namespace Bramblemane.Game;

/// <summary>Says where the player appears in the next area.</summary>
public sealed class SetSpawnNode : FlowRunnerNode
{
    public Input<WorldPointAsset> Spawn;

    [RunnerInput]
    public void Set() => GameLevel.RegisterNextPlayerSpawn(Spawn.Read());

    [RunnerInput]
    public void Clear() => GameLevel.RegisterNextPlayerSpawn(null);
}
