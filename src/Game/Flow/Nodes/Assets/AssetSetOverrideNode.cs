namespace Bramblemane.Game;

/// <summary>Changes the asset that the graph was handed by its caller.</summary>
public sealed class AssetSetOverrideNode : FlowRunnerNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    public Input<DataAsset> DataAsset;
    public RunnerOutput OnSet;

    [RunnerInput]
    public void Set()
    {
        var id = OverrideId.Read() ?? throw NodeError("Override ID is null.");
        GetFlowNeedle().Overrides.Assets.SetOverride(id, DataAsset.Read());
        ExecutePort(OnSet);
    }
}
