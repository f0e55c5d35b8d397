/*
 * Replaces a null text before the write, so the storage is not handed null from here, and then
 * runs OnChanged.
 */
namespace Bramblemane.Game;

/// <summary>Sets a text.</summary>
public sealed class StorageParameterSetStringNode : StorageParameterNode<StorageParameterString>
{
    public Input<string> Value = "";
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Set()
    {
        Storage.SetValue(GetParameter(), Value.Read() ?? "");
        ExecutePort(OnChanged);
    }
}
