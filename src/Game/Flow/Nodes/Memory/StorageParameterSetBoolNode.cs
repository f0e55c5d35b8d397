/*
 * Both inputs end in Change, which writes the flag before it runs OnChanged, so the chain behind
 * that output comes after the write.
 */
namespace Bramblemane.Game;

/// <summary>Sets or turns a flag.</summary>
public sealed class StorageParameterSetBoolNode : StorageParameterNode<StorageParameterBool>
{
    public Input<bool> Value;
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Set() => Change(GetParameter(), Value.Read());

    [RunnerInput]
    public void Toggle()
    {
        // Read once, so that the flag looked up and the flag written are the same variable.
        var parameter = GetParameter();
        Change(parameter, !Storage.GetValueOrDefault(parameter));
    }

    private void Change(StorageParameterBool parameter, bool value)
    {
        Storage.SetValue(parameter, value);
        ExecutePort(OnChanged);
    }
}
