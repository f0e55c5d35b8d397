/*
 * Fetches the text from the storage on each read of Value; the result can be null, so readers must
 * allow for that.
 */
namespace Bramblemane.Game;

/// <summary>Reads a text.</summary>
public sealed class StorageParameterStringNode : StorageParameterNode<StorageParameterString>
{
    [Output]
    public StorageParameterString? StringParameter => Parameter.Read();

    [Output]
    public string? Value => Storage.GetValueOrDefault(GetParameter());
}
