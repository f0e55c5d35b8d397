namespace Bramblemane.Engine;

/// <summary>A thing in a scene: a name, a place, and the components that make it what it is.</summary>
public sealed class SceneObject : Living
{
    private readonly List<Component> _components = [];
    private bool _activeSelf = true;

    internal SceneObject(string name, Scene scene, Func<SceneObject, Transform>? placement = null)
    {
        Name = name;
        Scene = scene;
        Transform = placement?.Invoke(this) ?? new Transform(this);
        scene.RootList.Add(Transform);
    }

    public string Name { get; set; }

    /// <summary>One free word for rules that ask "what kind of thing is this?"; usually empty.</summary>
    public string Tag { get; set; } = "";

    public int Layer { get; set; }

    public Transform Transform { get; }

    public Scene Scene { get; private set; }

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The object's own switch; see <see cref="IsActive"/> for what its parents make of it.</summary>
    public bool ActiveSelf
    {
        get => _activeSelf;
        set
        {
            if (_activeSelf == value || IsDestroyed)
            {
                return;
            }

            _activeSelf = value;
            Lifecycle.RefreshHierarchy(this);
            Transform.Parent?.OnChildrenChanged();
        }
    }

    /// <summary>True when the object and all its parents are switched on.</summary>
    public bool IsActive
    {
        get
        {
            for (var current = Transform; current is not null; current = current.Parent)
            {
                if (!current.SceneObject._activeSelf)
                {
                    return false;
                }
            }

            return !IsDestroyed;
        }
    }

    /// <summary>True from the call of <see cref="Destroy"/> on; the object still lives until the step ends.</summary>
    public bool IsDoomed { get; internal set; }

    internal override bool IsEnding
    {
        get => base.IsEnding || Transform.Parent?.SceneObject.IsEnding == true;
        set => base.IsEnding = value;
    }

    /// <summary>Names from the root down, for messages.</summary>
    public string Path => Transform.Parent is { } parent ? $"{parent.SceneObject.Path}/{Name}" : Name;

    /// <summary>An empty object in the active scene, or under <paramref name="parent"/> and then placed in the same manner.</summary>
    public static SceneObject Create(string name, Transform? parent = null)
    {
        var created = new SceneObject(name, parent?.SceneObject.Scene ?? SceneLoader.Active, parent is null ? null : parent.CreateSibling);
        created.Transform.SetParent(parent, keepWorld: false);
        return created;
    }

    public T Add<T>()
        where T : Component, new() => (T)Add(new T());

    /// <summary>Puts a new component on the object; on a live object it wakes before this returns.</summary>
    public Component Add(Component component)
    {
        component.PlaceOn(this);
        _components.Add(component);
        if (!IsDestroyed && !Scene.IsDormant)
        {
            Lifecycle.Refresh([component]);
        }

        return component;
    }

    /// <summary>The first component of class or interface <typeparamref name="T"/>, or null.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>For a component that must be there: without it this throws, and names the object.</summary>
    public T Require<T>()
        where T : class => Get<T>() ?? throw Missing<T>("on");

    public T RequireInParents<T>()
        where T : class => GetInParents<T>() ?? throw Missing<T>("above");

    public T RequireInChildren<T>(bool inactiveToo = false)
        where T : class => GetInChildren<T>(inactiveToo) ?? throw Missing<T>("below");

    public IEnumerable<T> GetAll<T>()
        where T : class => _components.OfType<T>();

    /// <summary>The first match on this object or the nearest of its parents.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var current = Transform; current is not null; current = current.Parent)
        {
            if (current.SceneObject.Get<T>() is { } match)
            {
                return match;
            }
        }

        return null;
    }

    /// <summary>The first match on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool inactiveToo = false)
        where T : class => GetAllInChildren<T>(inactiveToo).FirstOrDefault();

    public IEnumerable<T> GetAllInChildren<T>(bool inactiveToo = false)
        where T : class
    {
        if (!inactiveToo && !IsActive)
        {
            yield break;
        }

        foreach (var sceneObject in Descend(inactiveToo))
        {
            foreach (var component in sceneObject._components)
            {
                if (component is T match)
                {
                    yield return match;
                }
            }
        }
    }

    /// <summary>This object and everything below it, depth first.</summary>
    public IEnumerable<SceneObject> Descend(bool inactiveToo = true)
    {
        yield return this;
        for (var index = 0; index < Transform.Children.Count; index++)
        {
            var child = Transform.Children[index].SceneObject;
            if (!inactiveToo && !child._activeSelf)
            {
                continue;
            }

            foreach (var descendant in child.Descend(inactiveToo))
            {
                yield return descendant;
            }
        }
    }

    public void SetLayerOfAll(int layer)
    {
        foreach (var sceneObject in Descend())
        {
            sceneObject.Layer = layer;
        }
    }

    /// <summary>Ends the object with all below it when this step ends. Until then it lives and stays active.</summary>
    public void Destroy() => Lifecycle.Doom(this);

    /// <summary>Lets the object outlive every scene change until it is destroyed by hand.</summary>
    public void KeepForWholeRun()
    {
        Transform.SetParent(null);
        MoveTo(SceneLoader.WholeRun);
    }

    /// <summary>Moves a root object with all below it into another loaded scene.</summary>
    public void MoveTo(Scene scene)
    {
        if (Scene == scene)
        {
            return;
        }

        if (Transform.Parent is null)
        {
            Scene.RootList.Remove(Transform);
            scene.RootList.Add(Transform);
        }

        foreach (var sceneObject in Descend())
        {
            sceneObject.Scene = scene;
        }
    }

    public override string ToString() => Path;

    internal void Remove(Component component) => _components.Remove(component);

    internal void SetActiveQuietly(bool active) => _activeSelf = active;

    private InvalidOperationException Missing<T>(string where) => new($"There is no {typeof(T).Name} {where} {Path}.");
}
