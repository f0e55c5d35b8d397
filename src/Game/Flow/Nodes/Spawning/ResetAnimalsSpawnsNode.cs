namespace Bramblemane.Game;

/// <summary>Deals one kind of wild animals over the world anew.</summary>
public sealed class ResetAnimalsSpawnsNode : FlowRunnerNode
{
    private readonly Injected<SpawnAreaController> _spawnAreaController = new();

    public Input<AnimalAssetsOnAreas> SpawnAssetOnAreas;

    /// <summary>Handed to <see cref="SpawnAreaController.RespawnAnimalsSpecific"/> as it is.</summary>
    public Input<bool> OutsideCamOnly = true;

    [RunnerInput]
    public void OnRun()
    {
        var table = SpawnAssetOnAreas.Read() ?? throw NodeError("What to reset is not specified in Reset Animal Spawns Node.");
        _spawnAreaController.Required.RespawnAnimalsSpecific(table, OutsideCamOnly.Read());
    }
}
