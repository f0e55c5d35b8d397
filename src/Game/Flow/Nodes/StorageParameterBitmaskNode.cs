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

/// <summary>Reads one of 31 flags that are kept together.</summary>
public sealed class StorageParameterBitmaskNode : StorageParameterFlagNode
{
    [Output]
    public StorageParameterBitmask? BitmaskParameter => Parameter.Read();

    [Output]
    public bool Value => StorageParameterBitmask.IsSet(GetFlags(), GetIndex());
}

/// <summary>Sets or clears one of 31 flags that are kept together, or puts all back to their default.</summary>
public sealed class StorageParameterSetBitmaskNode : StorageParameterFlagNode
{
    public Input<bool> Value;
    public RunnerOutput OnReset;
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Reset()
    {
        Storage.ClearValue(GetParameter());
        ExecutePort(OnReset);
    }

    [RunnerInput]
    public void Set()
    {
        var flags = GetFlags();
        var index = GetIndex();
        Storage.SetValue(
            GetParameter(),
            Value.Read() ? StorageParameterBitmask.SetBit(flags, index) : StorageParameterBitmask.ClearBit(flags, index));
        ExecutePort(OnChanged);
    }
}
