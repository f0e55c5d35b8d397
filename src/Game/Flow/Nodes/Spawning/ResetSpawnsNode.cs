namespace Bramblemane.Game;

/// <summary>Deals one kind of finds over the world anew.</summary>
public sealed class ResetSpawnsNode : FlowRunnerNode
{
    private readonly Injected<SpawnAreaController> _spawnAreaController = new();

    public Input<SpawnAssetsOnAreas> SpawnAssetOnAreas;

    /// <summary>Handed to <see cref="SpawnAreaController.RespawnSpecific"/> as it is.</summary>
    public Input<bool> OutsideCamOnly = true;

    [RunnerInput]
    public void OnRun()
    {
        var table = SpawnAssetOnAreas.Read() ?? throw NodeError("What to reset is not specified in Reset Spawns Node.");
        _spawnAreaController.Required.RespawnSpecific(table, OutsideCamOnly.Read());
    }
}
