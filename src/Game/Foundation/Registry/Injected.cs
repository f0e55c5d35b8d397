namespace Bramblemane.Game;

/// <summary>
/// A handle on whatever is registered under <typeparamref name="T"/> at the moment it is read. It may be made before
/// the instance exists and follows it through scene changes, which a filled field does not.
/// </summary>
public sealed class Injected<T>
    where T : class
{
    private readonly DependencyManager.ContainerType<T> _container = DependencyManager.Instance.GetContainerFor<T>();

    /// <summary>For code that can do something sensible without the manager, such as while a level is being left.</summary>
    public T? Get => _container.Instance;

    /// <summary>The usual way: without the manager it throws, so that the caller does not silently do nothing.</summary>
    public T Required => _container.Instance ?? throw new InvalidOperationException($"There is no {typeof(T).Name} in this scene.");

    public static implicit operator T?(Injected<T> handle) => handle.Get;
}
