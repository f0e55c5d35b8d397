/*
 * Both inputs work out the new number and leave it to Change, which writes it before running
 * OnChanged.
 */
namespace Bramblemane.Game;

/// <summary>Sets a number or adds to it.</summary>
public sealed class StorageParameterSetIntNode : StorageParameterNode<StorageParameterInt>
{
    public Input<int> Value;
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Set() => Change(GetParameter(), Value.Read());

    [RunnerInput]
    public void Add()
    {
        var parameter = GetParameter();
        // With 5 stored and a Value of -2 this writes 3.
        Change(parameter, Storage.GetValueOrDefault(parameter) + Value.Read());
    }

    private void Change(StorageParameterInt parameter, int value)
    {
        Storage.SetValue(parameter, value);
        ExecutePort(OnChanged);
    }
}
