using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Gives values of an enumeration things of its own scene or template, which no data asset can refer to.</summary>
public abstract class AssetMap<E, T> : Component
    where E : struct, Enum
    where T : class
{
    public Dictionary<E, T> Entries = [];

    /// <summary>Negative values stand for "undefined" and never have anything.</summary>
    public T? GetByType(E key) => Convert.ToInt32(key, CultureInfo.InvariantCulture) < 0 ? null : Entries.GetValueOrDefault(key);

    /// <summary>Where the value with that number stands among the entries, or -1.</summary>
    public int GetKeyIndex(int key) => Entries.Keys.ToList().IndexOf((E)Enum.ToObject(typeof(E), key));
}
