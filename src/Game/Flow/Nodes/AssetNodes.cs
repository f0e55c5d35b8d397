namespace Bramblemane.Game;

/// <summary>A fixed asset that several nodes can read.</summary>
public sealed class AssetReferenceNode : FlowBaseNode
{
    [Required]
    public Input<DataAsset> Asset;

    [Output]
    public DataAsset DataAsset => Asset.Read() ?? throw NodeError("No DataAsset defined.");
}

/// <summary>Whether two assets are the same; two that are missing are.</summary>
public sealed class AssetCompareNode : FlowBaseNode
{
    public Input<DataAsset> A;
    public Input<DataAsset> B;

    [Output]
    public bool Equal => A.Read() == B.Read();

    [Output]
    public bool NotEqual => !Equal;
}

/// <summary>The asset that whoever runs the graph handed to it.</summary>
public sealed class AssetOverrideNode : FlowBaseNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    [Output]
    public DataAsset DataAsset => Find() ?? throw NodeError("DataAsset with override id", OverrideId.Read()?.Name, "is not set.");

    [Output]
    public bool Has => Find() is not null;

    private DataAsset? Find() => FindOverride(OverrideId.Read(), static overrides => overrides.Assets);
}

/// <summary>Changes the asset that whoever runs the graph handed to it.</summary>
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

/// <summary>Goes the way that belongs to an asset. An asset with a place but no way ends the chain.</summary>
public sealed class AssetSwitchNode : FlowRunnerNode
{
    public Input<DataAsset> ControlValue;
    public Input<DataAsset>[] CaseValue = [];
    public RunnerOutput[] Case = [];
    public RunnerOutput Other;

    [RunnerInput]
    public void Run()
    {
        var value = ControlValue.Read();
        var index = Array.FindIndex(CaseValue, candidate => candidate.Read() == value);
        if (index < 0)
        {
            ExecutePort(Other);
        }
        else if (index < Case.Length)
        {
            ExecutePort(Case[index]);
        }
    }
}

/// <summary>What a container holds now; the game may have changed it.</summary>
public sealed class AssetContainerNode : FlowBaseNode
{
    [Required]
    public Input<AssetContainerAsset> Container;

    [Output]
    public DataAsset? DataAsset => (Container.Read() ?? throw NodeError("No Asset Container defined.")).ContainerObject;
}

/// <summary>One asset of several.</summary>
public sealed class AssetContainerMultipleNode : FlowBaseNode
{
    [Required]
    public Input<AssetContainerMultipleAsset> Container;

    /// <summary>The place of <see cref="DataAsset"/> in the container, counted from 0.</summary>
    public Input<int> Index;

    [Output]
    public DataAsset DataAsset => GetContainer().DataAssets is var assets && Index.Read() is var index && (uint)index < assets.Length
        ? assets[index]
        : throw NodeError("The container has no asset with index", Index.Read());

    /// <summary>Another on every read.</summary>
    [Output]
    public DataAsset RandomValue => GetContainer().GetRandomValue();

    private AssetContainerMultipleAsset GetContainer() => Container.Read() ?? throw NodeError("No Asset Container Multiple defined.");
}
