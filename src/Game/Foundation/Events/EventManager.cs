namespace Bramblemane.Game;

/// <summary>
/// The global channel of one kind of event. Handlers run at once, in the order in which they subscribed; one that throws
/// ends the raise and the raiser gets the exception. Subscribe method groups: a lambda can never be removed again.
/// </summary>
public static class EventManager<T>
{
    static EventManager() => RunStatics.Register(() => OnEvent = null, FindLeftovers);

    /// <summary>Use <see cref="Subscribe"/>, which keeps a handler from being called twice.</summary>
    public static event Action<T>? OnEvent;

    /// <summary>A handler that is already subscribed moves to the end.</summary>
    public static void Subscribe(Action<T>? handler)
    {
        OnEvent -= handler;
        OnEvent += handler;
    }

    public static void Unsubscribe(Action<T>? handler) => OnEvent -= handler;

    /// <summary>Calls the handlers subscribed now; changes they make to the channel count from the next raise on.</summary>
    public static void Invoke(T raised) => OnEvent?.Invoke(raised);

    private static IEnumerable<string> FindLeftovers() =>
        OnEvent?.GetInvocationList().Select(handler =>
            $"{handler.Method.DeclaringType?.Name}.{handler.Method.Name} still listens to {typeof(T).FullName}") ?? [];
}
