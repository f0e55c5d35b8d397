using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>What all databases of content have in common, whatever they hold.</summary>
public abstract partial class AssetCollectionBaseAsset : DataAsset
{
    /// <summary>An entry's name as code can write it.</summary>
    public static string EnumFriendlyName(string name) => Unfriendly().Replace(name.Replace(' ', '_'), "");

    [GeneratedRegex("[^a-zA-Z0-9_]+", RegexOptions.CultureInvariant)]
    private static partial Regex Unfriendly();
}

/// <summary>All content of one kind, in the order in which the files list it. A new entry belongs to it by being written.</summary>
public abstract class AssetCollectionAsset<T> : AssetCollectionBaseAsset
    where T : DataAsset
{
    private T[]? _db;

    public T[] DB
    {
        get => _db ??= [.. PreprocessEntries([.. Assets.AllOf<T>().Where(ShouldAddToDB)])];
        protected set => _db = value;
    }

    /// <summary>The place to bring entries into another order.</summary>
    protected virtual IEnumerable<T> PreprocessEntries(IReadOnlyList<T> entries) => entries;

    protected virtual bool ShouldAddToDB(T entry) => true;

    /// <summary>What code calls an entry, for collections that have an enumeration.</summary>
    protected virtual string PreprocessEnumName(T entry) => EnumFriendlyName(entry.Name);

    /// <summary>Code and content must agree on the number of every entry.</summary>
    protected void CheckEnum<TEnum>(ContentCheck check)
        where TEnum : struct, Enum =>
        check.Require(
            DB.Select(PreprocessEnumName).SequenceEqual(Enum.GetNames<TEnum>()),
            nameof(DB),
            $"{typeof(TEnum).Name} lists other entries, or in another order: build again");
}
