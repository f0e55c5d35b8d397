namespace Bramblemane.Game;

/// <summary>
/// A handle on whatever is registered under <typeparamref name="T"/> at the moment it is read. It may be made before
/// the instance exists and follows it through scene changes, which a filled field does not.
/// </summary>
public sealed class Injected<T>
    where T : class
{
    private readonly DependencyManager.ContainerType<T> _container = DependencyManager.Instance.GetContainerFor<T>();

    public T? Get => _container.Instance;

    public static implicit operator T?(Injected<T> handle) => handle.Get;
}
