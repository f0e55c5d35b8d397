namespace Bramblemane.Engine;

/// <summary>
/// The loaded scenes. Loading and unloading happen between two steps: all destroy hooks of an old scene have run
/// before the first object of the next one wakes.
/// </summary>
public static class SceneLoader
{
    private static readonly List<Scene> Scenes = [];
    private static readonly Queue<SceneOperation> Waiting = new();
    private static Scene? _active;

    /// <summary>Loaded scenes in load order, without the objects kept for the whole run.</summary>
    public static IReadOnlyList<Scene> Loaded => Scenes;

    /// <summary>Where objects live that no scene change destroys.</summary>
    public static Scene WholeRun { get; private set; } = NewWholeRun();

    /// <summary>The scene that new objects go into.</summary>
    public static Scene Active
    {
        get => _active ?? WholeRun;
        set => _active = value.IsLoaded ? value : throw new InvalidOperationException($"Scene {value.Name} is not loaded.");
    }

    public static Scene? Find(string name) => Scenes.Find(scene => scene.Name == name);

    /// <summary>Replaces everything but the objects kept for the whole run. Null for an unknown name.</summary>
    public static SceneOperation? Load(string name) => Enqueue(name, single: true);

    /// <summary>Adds a scene to those that are loaded. Null for an unknown name.</summary>
    public static SceneOperation? LoadAdditive(string name) => Enqueue(name, single: false);

    public static SceneOperation? Unload(string name)
    {
        if (Find(name) is not { } scene)
        {
            return null;
        }

        var operation = new SceneOperation(name, _ => Destroy(scene)) { Scene = scene };
        Waiting.Enqueue(operation);
        return operation;
    }

    /// <summary>
    /// All components of a class or interface: those of the first scene, then of the added ones from the newest back, then
    /// of the objects kept for the whole run.
    /// </summary>
    public static IEnumerable<T> FindAll<T>(bool inactiveToo = false)
        where T : class
    {
        foreach (var scene in Scenes.Take(1).Concat(Scenes.Skip(1).Reverse()).Append(WholeRun).ToArray())
        {
            foreach (var root in scene.Roots.ToArray())
            {
                foreach (var match in root.GetAllInChildren<T>(inactiveToo))
                {
                    yield return match;
                }
            }
        }
    }

    /// <summary>An empty scene, made active; tests and tools build their own world in it.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name) { IsLoaded = true };
        Scenes.Add(scene);
        _active = scene;
        return scene;
    }

    internal static void Advance()
    {
        while (Waiting.TryPeek(out var operation) && operation.IsReady())
        {
            Waiting.Dequeue();
            Guard.Run(operation.SceneName, operation.Run);
        }
    }

    internal static void Clear()
    {
        Waiting.Clear();
        SceneLayout.ForgetCopies();
        foreach (var scene in Scenes.ToArray())
        {
            Destroy(scene);
        }

        Destroy(WholeRun);
        WholeRun = NewWholeRun();
        _active = null;
    }

    private static Scene NewWholeRun() => new("Whole run") { IsLoaded = true };

    private static SceneOperation? Enqueue(string name, bool single)
    {
        if (Assets.Find<SceneLayout>(name) is not { } layout)
        {
            return null;
        }

        List<SceneObject> roots = [];
        var operation = new SceneOperation(name, Replace, WorkAhead);
        Waiting.Enqueue(operation);
        return operation;

        Task WorkAhead()
        {
            roots = layout.CopyObjects();
            var work = roots.SelectMany(root => root.GetAllInChildren<IPreparesInBackground>()).ToArray();
            return work.Length == 0 ? Task.CompletedTask : Task.Run(() => Array.ForEach(work, component => component.WorkAhead()));
        }

        void Replace(SceneOperation operation)
        {
            if (single)
            {
                foreach (var old in Scenes.ToArray())
                {
                    Destroy(old);
                }
            }

            operation.Scene = Build(name, roots, makeActive: single);
        }
    }

    private static Scene Build(string name, List<SceneObject> roots, bool makeActive)
    {
        var scene = new Scene(name);
        Scenes.Add(scene);
        if (makeActive || _active is null)
        {
            _active = scene;
        }

        foreach (var root in roots)
        {
            root.MoveTo(scene);
        }

        scene.IsLoaded = true;
        Lifecycle.Refresh([.. roots.SelectMany(root => root.Descend()).SelectMany(sceneObject => sceneObject.Components)]);
        return scene;
    }

    private static void Destroy(Scene scene)
    {
        foreach (var root in scene.Roots.ToArray())
        {
            Lifecycle.DestroyNow(root);
        }

        Lifecycle.DestroyDoomed();
        PaintPass.Forget();
        scene.IsLoaded = false;
        Scenes.Remove(scene);
        if (_active == scene)
        {
            _active = Scenes.LastOrDefault();
        }
    }
}
