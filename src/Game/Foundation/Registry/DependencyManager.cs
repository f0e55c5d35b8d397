using System.Reflection;

namespace Bramblemane.Game;

/// <summary>The one place where managers find each other: it knows at most one instance of every type.</summary>
public sealed class DependencyManager
{
    private readonly Dictionary<Type, object?> _bound = [];
    private readonly Dictionary<Type, ContainerBase> _containers = [];
    private readonly Dictionary<Type, FieldInfo[]> _injectableFields = [];

    private DependencyManager() => RunStatics.Register(Clear);

    public static DependencyManager Instance { get; } = new();

    /// <summary>Binding a type a second time throws and leaves the first binding as it was.</summary>
    public DependencyManager Bind<T>(T? instance)
        where T : class
    {
        if (instance is null)
        {
            EngineLog.Error($"Trying to bind null: {typeof(T).FullName}");
        }

        _bound.Add(typeof(T), instance);
        if (_containers.TryGetValue(typeof(T), out var container))
        {
            ((ContainerType<T>)container).Instance = instance;
        }

        return this;
    }

    /// <summary>What is bound under exactly <typeparamref name="T"/>; a warning and null when nothing is.</summary>
    public T? Get<T>()
        where T : class
    {
        if (_bound.TryGetValue(typeof(T), out var instance))
        {
            return (T?)instance;
        }

        EngineLog.Warning($"Could not find type: {typeof(T).FullName}");
        return null;
    }

    public bool Has<T>()
        where T : class => _bound.ContainsKey(typeof(T));

    public DependencyManager Unbind<T>()
        where T : class => Unbind(typeof(T));

    public DependencyManager Unbind(Type type)
    {
        _bound.Remove(type);
        if (_containers.TryGetValue(type, out var container))
        {
            container.Clear();
        }

        return this;
    }

    /// <summary>A box that always shows what is bound under <typeparamref name="T"/> now.</summary>
    public ContainerType<T> GetContainerFor<T>()
        where T : class
    {
        if (_containers.TryGetValue(typeof(T), out var known))
        {
            return (ContainerType<T>)known;
        }

        var container = new ContainerType<T> { Instance = (T?)_bound.GetValueOrDefault(typeof(T)) };
        _containers.Add(typeof(T), container);
        return container;
    }

    /// <summary>Fills the fields marked <see cref="InjectAttribute"/>; one whose type is not bound keeps its value.</summary>
    public void Apply(object target) => Apply(target, target.GetType());

    /// <summary>Fills only the fields that <paramref name="type"/> and its base classes declare.</summary>
    public void Apply(object target, Type type)
    {
        foreach (var field in FieldsOf(type))
        {
            if (_bound.TryGetValue(field.FieldType, out var instance))
            {
                field.SetValue(target, instance);
            }
            else
            {
                EngineLog.Warning($"Could not inject type: {field.FieldType.FullName}", target);
            }
        }
    }

    /// <summary>
    /// Fills a component before it wakes or while it is still switched off. One that wakes without what it needs is an error.
    /// </summary>
    public void Equip(Component component)
    {
        // A scope binds its managers while it wakes, and fills itself and them when all are bound.
        if (component is ComponentDependencyInstaller)
        {
            return;
        }

        foreach (var field in FieldsOf(component.GetType()))
        {
            if (_bound.TryGetValue(field.FieldType, out var instance))
            {
                field.SetValue(component, instance);
            }
            else if (component.SceneObject.IsActive && !MayStayEmpty(field))
            {
                EngineLog.Error($"{component.GetType().Name} needs a {field.FieldType.Name}, and this scene has none.", component);
            }
        }
    }

    private static bool MayStayEmpty(FieldInfo field) => new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;

    private FieldInfo[] FieldsOf(Type type)
    {
        if (!_injectableFields.TryGetValue(type, out var fields))
        {
            _injectableFields.Add(type, fields = [.. BuildReflection(type)]);
        }

        return fields;
    }

    /// <summary>The marked fields of the class itself first, then those of each base class in turn.</summary>
    private static IEnumerable<FieldInfo> BuildReflection(Type type)
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
            | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var current = type; current is not null && current != typeof(Component) && current != typeof(object); current = current.BaseType)
        {
            foreach (var field in current.GetFields(Declared).Where(field => field.IsDefined(typeof(InjectAttribute))))
            {
                yield return field;
            }
        }
    }

    /// <summary>Handles in static fields stay valid for the next run, so their boxes are emptied and not dropped.</summary>
    private void Clear()
    {
        _bound.Clear();
        foreach (var container in _containers.Values)
        {
            container.Clear();
        }
    }

    public abstract class ContainerBase
    {
        public abstract void Clear();
    }

    public sealed class ContainerType<T> : ContainerBase
        where T : class
    {
        public T? Instance { get; internal set; }

        public override void Clear() => Instance = null;
    }
}
