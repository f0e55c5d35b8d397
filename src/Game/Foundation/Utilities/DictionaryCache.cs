namespace Bramblemane.Game;

/// <summary>Answers every key, and keeps what it is given for one.</summary>
public interface ICache<in K, V>
{
    V this[K key] { get; set; }
}

/// <summary>Works the value of a key out when it is first asked for.</summary>
public sealed class DictionaryCache<K, V>(Func<K, V> initializer) : ICache<K, V>
    where K : notnull
{
    private readonly Dictionary<K, V> _keyValuePairs = [];

    public V this[K key]
    {
        get => _keyValuePairs.TryGetValue(key, out var known) ? known : _keyValuePairs[key] = initializer(key);
        set => _keyValuePairs[key] = value;
    }
}
