namespace Bramblemane.Game;

/// <summary>Subscriptions that end with their component, so that nobody can forget to unsubscribe.</summary>
public static class Listening
{
    /// <summary>Until the component is destroyed, whether it is enabled or not.</summary>
    public static void Listen<T>(this Component listener, Action<T> handler) => listener.Own(new Subscription<T>(handler));

    /// <summary>Until the component is disabled; call it in <c>OnEnable</c>.</summary>
    public static void ListenWhileEnabled<T>(this Component listener, Action<T> handler) => listener.OwnWhileEnabled(new Subscription<T>(handler));

    private sealed class Subscription<T> : IDisposable
    {
        private readonly Action<T> _handler;

        public Subscription(Action<T> handler) => EventManager<T>.Subscribe(_handler = handler);

        public void Dispose() => EventManager<T>.Unsubscribe(_handler);
    }
}
