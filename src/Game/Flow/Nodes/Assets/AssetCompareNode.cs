namespace Bramblemane.Game;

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
