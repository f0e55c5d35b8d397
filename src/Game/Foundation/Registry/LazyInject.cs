namespace Bramblemane.Game;

/// <summary>Looks a manager up when it is first needed and keeps it; one that is not there yet is asked for again.</summary>
public struct LazyInject<T>
    where T : class
{
    private T? _instance;

    public T? Get => _instance ??= DependencyManager.Instance.Get<T>();

    public static implicit operator T?(LazyInject<T> lazy) => lazy.Get;

    public void Clear() => _instance = null;
}
