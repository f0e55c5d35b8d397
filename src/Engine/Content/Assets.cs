namespace Bramblemane.Engine;

/// <summary>The content of this run: described objects by name, and other files by path.</summary>
public static class Assets
{
    private static AssetIndex _index = new();

    /// <summary>The folder that all content is read from.</summary>
    public static string Folder { get; internal set; } = "";

    public static IReadOnlyList<DataAsset> All => _index.All;

    public static AssetIndex Index => _index;

    /// <summary>Reads the whole folder; every mistake is logged as an error and leaves its field at the default.</summary>
    public static void Load(string folder)
    {
        Folder = folder;
        Use(AssetIndex.Load(folder));
    }

    public static void Use(AssetIndex index)
    {
        _index = index;
        foreach (var problem in index.Problems)
        {
            Problems.Log(problem);
        }
    }

    public static T? Find<T>(string name)
        where T : DataAsset => _index.Find(name, typeof(T)).FirstOrDefault() as T;

    /// <summary>For entries that the code itself relies on; the content check should have found a missing one.</summary>
    public static T Get<T>(string name)
        where T : DataAsset =>
        Find<T>(name) ?? throw new InvalidOperationException($"Content has no {typeof(T).Name} named \"{name}\".");

    public static IEnumerable<T> AllOf<T>()
        where T : DataAsset => _index.All.OfType<T>();

    /// <summary>The full path of a file given without its extension, or null: "localization/strings-en".</summary>
    public static string? FindFile(string pathWithoutExtension)
    {
        var path = Path.Combine(Folder, pathWithoutExtension);
        var folder = Path.GetDirectoryName(path);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, Path.GetFileName(path) + ".*").Order(StringComparer.Ordinal).FirstOrDefault()
            : null;
    }

    public static string? ReadText(string pathWithoutExtension) =>
        FindFile(pathWithoutExtension) is { } file ? File.ReadAllText(file) : null;

    internal static void Clear() => _index = new AssetIndex();
}
