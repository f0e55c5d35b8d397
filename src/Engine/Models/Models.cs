namespace Bramblemane.Engine;

/// <summary>The baked models of the content folder; each file is read once, when it is first asked for.</summary>
public static class Models
{
    private static readonly Dictionary<string, ModelFile?> Loaded = new(StringComparer.Ordinal);

    static Models() => RunStatics.Register(Loaded.Clear);

    /// <summary>The model "horse" lies in <c>content/models/horse.model</c>. A missing one is logged once and answers null.</summary>
    public static ModelFile? Find(string name)
    {
        if (Loaded.TryGetValue(name, out var known))
        {
            return known;
        }

        var path = PathOf(name);
        ModelFile? model = null;
        if (File.Exists(path))
        {
            Guard.Run(path, () => model = ModelFile.Load(path));
        }
        else
        {
            EngineLog.Error($"There is no model named \"{name}\".");
        }

        Loaded.Add(name, model);
        return model;
    }

    /// <summary>Makes a model built by code known under a name for this run.</summary>
    public static void Add(string name, ModelFile model) => Loaded[name] = model;

    public static bool Exists(string name) => Loaded.GetValueOrDefault(name) is not null || File.Exists(PathOf(name));

    private static string PathOf(string name) => Path.Combine(Assets.Folder, "models", name + ModelFile.Extension);
}
