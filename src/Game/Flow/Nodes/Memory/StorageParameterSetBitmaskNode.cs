namespace Bramblemane.Game;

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
