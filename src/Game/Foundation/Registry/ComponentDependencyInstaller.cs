namespace Bramblemane.Game;

/// <summary>A scope of managers: registers them in order, sets them up in three passes and takes them back when it goes.</summary>
public abstract class ComponentDependencyInstaller : Component
{
    private List<(Type Type, object? Instance)>? _dependencies;

    public ComponentDependencyInstaller Create()
    {
        _dependencies ??= [];
        return this;
    }

    public ComponentDependencyInstaller RegisterDependency<T>(T? instance)
        where T : class
    {
        DependencyManager.Instance.Bind(instance);
        _dependencies!.Add((typeof(T), instance));
        return this;
    }

    /// <summary>
    /// All get to know each other, then set up. Each pass is complete before the next begins; what registers itself during a
    /// pass takes part from there on.
    /// </summary>
    public void Build()
    {
        foreach (var (_, instance) in _dependencies ?? [])
        {
            instance?.Inject();
        }

        Pass<IPreInjectable>(injectable => injectable.OnPreBindComplete());
        Pass<IInjectable>(injectable => injectable.OnBindComplete());
        Pass<IPostInjectable>(injectable => injectable.OnPostBindComplete());
    }

    /// <summary>For a scope that lasts as long as the run and never unbinds.</summary>
    protected void ForgetDependencies() => _dependencies = null;

    protected override void OnDestroy()
    {
        if (_dependencies is null)
        {
            return;
        }

        for (var index = _dependencies.Count - 1; index >= 0; index--)
        {
            DependencyManager.Instance.Unbind(_dependencies[index].Type);
        }

        _dependencies = null;
    }

    private void Pass<T>(Action<T> setUp)
    {
        for (var index = 0; index < _dependencies?.Count; index++)
        {
            if (_dependencies[index].Instance is T injectable)
            {
                setUp(injectable);
            }
        }
    }
}
