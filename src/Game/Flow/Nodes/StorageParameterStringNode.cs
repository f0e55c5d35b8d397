/*
 * One node reads the stored text on demand; the other stores its input and then runs OnChanged,
 * even when the text has not changed.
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

/// <summary>Sets a text.</summary>
public sealed class StorageParameterSetStringNode : StorageParameterNode<StorageParameterString>
{
    public Input<string> Value = "";
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Set()
    {
        // A null input is stored as an empty text, so null is never written from here.
        Storage.SetValue(GetParameter(), Value.Read() ?? "");
        ExecutePort(OnChanged);
    }
}
