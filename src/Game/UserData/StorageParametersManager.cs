namespace Bramblemane.Game;

/// <summary>Keeps the game's variables. Every write is announced, whether or not it changes anything.</summary>
public sealed class StorageParametersManager : Component
{
    private readonly Dictionary<StorageParameter, object> _values = [];

    public bool GetValueOrDefault(StorageParameterBool parameter) => Read(parameter, parameter.DefaultValue, out _);

    public int GetValueOrDefault(StorageParameterInt parameter) => Read(parameter, parameter.DefaultValue, out _);

    public string GetValueOrDefault(StorageParameterString parameter) => Read(parameter, parameter.DefaultValue, out _);

    /// <summary>True when a value is stored; otherwise <paramref name="value"/> is the default.</summary>
    public bool TryGetValue(StorageParameterBitmask parameter, out int value)
    {
        value = Read(parameter, parameter.Default, out var isStored);
        return isStored;
    }

    /// <summary>The stored timer itself, or a new one that is not stored yet.</summary>
    public bool TryGetValue(StorageParameterTimer parameter, out Timer value)
    {
        value = Read(parameter, new Timer(), out var isStored);
        return isStored;
    }

    public void SetValue(StorageParameterBool parameter, bool value) => Write(parameter, value);

    public void SetValue(StorageParameterInt parameter, int value) => Write(parameter, value, GetValueOrDefault(parameter));

    public void SetValue(StorageParameterString parameter, string value) => Write(parameter, value);

    public void SetValue(StorageParameterBitmask parameter, int value) => Write(parameter, value);

    public void SetValue(StorageParameterTimer parameter, Timer value) => Write(parameter, value);

    public void ClearValue(StorageParameter parameter) => _values.Remove(parameter);

    private T Read<T>(StorageParameter parameter, T defaultValue, out bool isStored)
    {
        isStored = _values.TryGetValue(parameter, out var value);
        return isStored ? (T)value! : defaultValue;
    }

    private void Write(StorageParameter parameter, object value, int previousIntValue = 0)
    {
        _values[parameter] = value;
        EventManager<StorageParameters.ChangedEvent>.Invoke(new StorageParameters.ChangedEvent(parameter, previousIntValue));
    }
}
