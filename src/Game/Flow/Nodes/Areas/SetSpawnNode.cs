namespace Bramblemane.Game;

/// <summary>Says where the player appears in the next area.</summary>
public sealed class SetSpawnNode : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();

    public Input<WorldPointAsset> Spawn;

    [RunnerInput]
    public void Set() => SetSpawn(Spawn.Read());

    [RunnerInput]
    public void Clear() => SetSpawn(null);

    private void SetSpawn(WorldPointAsset? spawn) => _sceneManager.Required.NextPlayerSpawn = spawn;
}
