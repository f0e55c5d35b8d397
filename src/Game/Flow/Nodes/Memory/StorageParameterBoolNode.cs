/*
 * Asks the storage on each read of Value and keeps no copy; the base class throws when parameter
 * or storage is missing.
 */
namespace Bramblemane.Game;

/// <summary>Reads a flag.</summary>
public sealed class StorageParameterBoolNode : StorageParameterNode<StorageParameterBool>
{
    [Output]
    public StorageParameterBool? BoolParameter => Parameter.Read();

    [Output]
    public bool Value => Storage.GetValueOrDefault(GetParameter());
}
