namespace Bramblemane.Game;

/// <summary>The values of variables that are forgotten together, by the ids of the variables.</summary>
public sealed class StorageParametersModel
{
    public ParametersBoolDictionary bools = [];
    public ParametersIntDictionary ints = [];
    public ParametersTimerDictionary timers = [];
    public ParametersBitmaskDictionary bitmasks = [];

    /// <summary>Never saved. They last as long as the run, whatever else is cleared.</summary>
    public Dictionary<string, string> Texts { get; } = [];

    public void Clear()
    {
        bools.Clear();
        ints.Clear();
        timers.Clear();
        bitmasks.Clear();
    }
}

public sealed class ParametersBoolDictionary : SerializableDictionary<string, bool>;

public sealed class ParametersIntDictionary : SerializableDictionary<string, int>;

public sealed class ParametersTimerDictionary : SerializableDictionary<string, Timer>;

public sealed class ParametersBitmaskDictionary : SerializableDictionary<string, int>;
