namespace Bramblemane.Game;

/// <summary>Reads one of 31 flags that are kept together.</summary>
public sealed class StorageParameterBitmaskNode : StorageParameterFlagNode
{
    [Output]
    public StorageParameterBitmask? BitmaskParameter => Parameter.Read();

    [Output]
    public bool Value => StorageParameterBitmask.IsSet(GetFlags(), GetIndex());
}
