/*
 * Value is looked up in the storage on each read, through base class members that throw without a
 * parameter or storage.
 */
namespace Bramblemane.Game;

/// <summary>Reads a number.</summary>
public sealed class StorageParameterIntNode : StorageParameterNode<StorageParameterInt>
{
    [Output]
    public StorageParameterInt? IntParameter => Parameter.Read();

    [Output]
    public int Value => Storage.GetValueOrDefault(GetParameter());
}
