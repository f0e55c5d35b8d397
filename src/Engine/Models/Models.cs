using System.Collections.Concurrent;

namespace Bramblemane.Engine;

/// <summary>The baked models of the content folder; each file is read once, by whichever thread first asks for it.</summary>
public static class Models
{
    private static ConcurrentDictionary<string, Lazy<ModelFile?>> _loaded = new(StringComparer.Ordinal);

    static Models() => RunStatics.Register(() => _loaded = new(StringComparer.Ordinal));

    private static string Folder => Path.Combine(Assets.Folder, "models");

    private static FileInfo[] Files => Directory.Exists(Folder) ? new DirectoryInfo(Folder).GetFiles("*" + ModelFile.Extension) : [];

    /// <summary>The model "horse" lies in <c>content/models/horse.model</c>. A missing one is logged once and answers null.</summary>
    public static ModelFile? Find(string name) => _loaded.GetOrAdd(name, static name => ReadLater(PathOf(name))).Value;

    /// <summary>Makes a model built by code known under a name for this run.</summary>
    public static void Add(string name, ModelFile model) => _loaded[name] = new(model);

    public static bool Exists(string name) => File.Exists(PathOf(name)) || _loaded.GetValueOrDefault(name)?.Value is not null;

    /// <summary>Whether any model moves so, or an entry describes that movement. Reads every model to see: for checks, not for play.</summary>
    public static bool HasClip(string name) => Assets.Find<PropertyClip>(name) is not null
        || Files.Any(file => Find(Path.GetFileNameWithoutExtension(file.Name))?.Clips.Any(clip => clip.Name == name) == true);

    /// <summary>The files that hold no whole model. Reads every model to see: for checks, not for play.</summary>
    public static IEnumerable<string> FindDamaged() =>
        Files.Where(file => Find(Path.GetFileNameWithoutExtension(file.Name)) is null).Select(file => file.FullName);

    /// <summary>Reads every model and makes it ready for drawing, the largest first; stops when the run ends.</summary>
    internal static void ReadAll()
    {
        var loaded = _loaded;
        foreach (var file in Files.OrderByDescending(file => file.Length).TakeWhile(_ => loaded == _loaded))
        {
            var model = loaded.GetOrAdd(Path.GetFileNameWithoutExtension(file.Name), ReadLater(file.FullName)).Value;
            Array.ForEach(model?.Parts ?? [], part => ModelMesh.Of(part));
        }
    }

    private static Lazy<ModelFile?> ReadLater(string path) => new(() =>
    {
        ModelFile? model = null;
        if (File.Exists(path))
        {
            Guard.Run(path, () => model = ModelFile.Load(path));
        }
        else
        {
            EngineLog.Error($"There is no model named \"{Path.GetFileNameWithoutExtension(path)}\".");
        }

        return model;
    });

    private static string PathOf(string name) => Path.Combine(Folder, name + ModelFile.Extension);
}
