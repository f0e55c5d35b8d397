namespace Bramblemane.Game.Tests;

/// <summary>Hears one kind of event until the end of a test.</summary>
internal sealed class Listener<T> : IDisposable
{
    private readonly Action<T> _handler;

    public Listener(Action<T> handler) => EventManager<T>.Subscribe(_handler = handler);

    public void Dispose() => EventManager<T>.Unsubscribe(_handler);
}
