namespace Bramblemane.Engine;

/// <summary>The callbacks of a widget. Unlike an event, any code may clear them all.</summary>
public sealed class Listeners<T>
{
    private Action<T>[] _calls = [];

    public void Add(Action<T> call) => _calls = [.. _calls, call];

    public void Remove(Action<T> call)
    {
        var index = Array.IndexOf(_calls, call);
        if (index >= 0)
        {
            _calls = [.. _calls[..index], .. _calls[(index + 1)..]];
        }
    }

    public void Clear() => _calls = [];

    /// <summary>Calls all that are there now; what they add or remove counts from the next time on.</summary>
    public void Invoke(T news, Component widget)
    {
        foreach (var call in _calls)
        {
            try
            {
                call(news);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, widget);
            }
        }
    }
}
