namespace Bramblemane.Game;

/// <summary>What the nodes share that work on one of 31 flags kept together.</summary>
public abstract class StorageParameterFlagNode : StorageParameterNode<StorageParameterBitmask>
{
    private const int LastIndex = 30;

    public Input<int> Index;

    protected int GetIndex() =>
        Index.Read() is var index and >= 0 and <= LastIndex ? index : throw NodeError("Invalid index range (0-30)");

    protected int GetFlags()
    {
        Storage.TryGetValue(GetParameter(), out var flags);
        return flags;
    }
}
