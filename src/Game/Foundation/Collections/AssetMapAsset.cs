namespace Bramblemane.Game;

/// <summary>Gives every value of an enumeration its picture, colour or the like.</summary>
public abstract class AssetMapAsset<E, T> : DataAsset
    where E : struct, Enum
    where T : class
{
    [Required]
    public Dictionary<E, T> Entries = [];

    public IReadOnlyCollection<T> Objects => Entries.Values;

    public T? GetByType(E id)
    {
        if (Entries.TryGetValue(id, out var found))
        {
            return found;
        }

        EngineLog.Warning($"Could not find object from enum: {id}", this);
        return null;
    }

    /// <summary>The first key of this very object; the zero value when there is none.</summary>
    public E GetByObject(T? value)
    {
        foreach (var (key, candidate) in Entries)
        {
            if (ReferenceEquals(candidate, value))
            {
                return key;
            }
        }

        EngineLog.Warning($"Could not find enum from object: {value}", this);
        return default;
    }

    /// <summary>Values up to zero stand for "none" and need no entry.</summary>
    protected override void Check(ContentCheck check)
    {
        foreach (var key in Enum.GetValues<E>().Where(key => Comparer<E>.Default.Compare(key, default) > 0))
        {
            check.Require(Entries.GetValueOrDefault(key) is not null, nameof(Entries), $"has nothing for {key}");
        }

        foreach (var key in Entries.Keys.Where(key => !Enum.IsDefined(key)))
        {
            check.Problem(nameof(Entries), $"{key} is no {typeof(E).Name}");
        }
    }
}
