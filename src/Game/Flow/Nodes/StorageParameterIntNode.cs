/*
 * One node reads the stored number on demand; the other sets or adds to it, and both ways end in
 * Change.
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

/// <summary>Sets a number or adds to it.</summary>
public sealed class StorageParameterSetIntNode : StorageParameterNode<StorageParameterInt>
{
    public Input<int> Value;
    public RunnerOutput OnChanged;

    [RunnerInput]
    public void Set() => Change(GetParameter(), Value.Read());

    /// <summary>
    /// A negative Value subtracts: with 5 stored and -2 read, 3 is stored.
    /// </summary>
    [RunnerInput]
    public void Add()
    {
        var parameter = GetParameter();
        Change(parameter, Storage.GetValueOrDefault(parameter) + Value.Read());
    }

    /// <summary>
    /// Stores before running OnChanged, so nodes that follow read the new number; the port runs
    /// even if the number is the same.
    /// </summary>
    private void Change(StorageParameterInt parameter, int value)
    {
        Storage.SetValue(parameter, value);
        ExecutePort(OnChanged);
    }
}
