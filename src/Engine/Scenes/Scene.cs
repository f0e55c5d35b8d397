namespace Bramblemane.Engine;

/// <summary>A set of objects that is loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string name, bool isDormant = false)
    {
        Name = name;
        IsDormant = isDormant;
    }

    public string Name { get; }

    /// <summary>False before all objects of the scene stand, and again once it is unloaded.</summary>
    public bool IsLoaded { get; internal set; }

    public IEnumerable<SceneObject> Roots => RootList.Select(root => root.SceneObject);

    internal List<Transform> RootList { get; } = [];

    /// <summary>Objects of a dormant scene are patterns to copy from; none of their hooks ever runs.</summary>
    internal bool IsDormant { get; }

    public override string ToString() => Name;
}
