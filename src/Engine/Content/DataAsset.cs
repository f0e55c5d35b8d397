namespace Bramblemane.Engine;

/// <summary>
/// An object described in content. One entry is one object for the whole run, however it is reached,
/// so assets can be compared and used as keys by reference; what the run changes in them stays changed.
/// </summary>
public abstract class DataAsset
{
    /// <summary>The entry's name in its file.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>The entry as written, with all that it extends; empty for assets made at run time.</summary>
    public ContentNode Source { get; internal set; } = ContentNode.OfMap();

    /// <summary>Called once when all entries are read and linked.</summary>
    protected internal virtual void OnLoaded()
    {
    }

    /// <summary>Rules of this kind of entry that no field type can express; part of the content check only.</summary>
    protected internal virtual void Check(ContentCheck check)
    {
    }

    public override string ToString() => $"{GetType().Name} {Name}";
}

/// <summary>Collects what the rules of an entry find wrong.</summary>
public sealed class ContentCheck(ICollection<ContentProblem> problems, DataAsset asset)
{
    /// <summary>Reports a mistake; name the field, or the way to it ("hello.Text"), so that its line can be shown.</summary>
    public void Problem(string field, string message)
    {
        var place = asset.Source;
        foreach (var part in field.Split('.'))
        {
            place = place[part] ?? place;
        }

        problems.Add(new ContentProblem(place.File, place.Line, asset.Name, field, message));
    }

    public void Require(bool holds, string field, string message)
    {
        if (!holds)
        {
            Problem(field, message);
        }
    }

    /// <summary>Reports movements that no body has. Which body will be asked for them is only known in play.</summary>
    internal void RequireClips(string field, IEnumerable<string> names)
    {
        foreach (var unknown in names.Where(name => name.Length > 0 && !Models.HasClip(name)))
        {
            Problem(field, $"there is no clip \"{unknown}\"");
        }
    }

    /// <summary>Reports images of a window or HUD that would be white rectangles. Parts are not asked: what uses them fills theirs.</summary>
    public void RequireFilledImages(Template screen)
    {
        var check = new ContentCheck(problems, screen);
        foreach (var image in UnfilledImages.Find(screen.Pattern))
        {
            check.Problem($"{WayTo(image.Transform, screen.Pattern)}Image", "needs a sprite or a colour, or a component that names it and fills it");
        }
    }

    internal void Add(ContentProblem problem) => problems.Add(problem);

    /// <summary>Applies the field rules of all components below <paramref name="root"/>, and sees that each has its siblings.</summary>
    internal void ApplyFieldRules(SceneObject root, string prefix)
    {
        foreach (var component in root.Descend().SelectMany(sceneObject => sceneObject.Components))
        {
            var way = $"{prefix}{WayTo(component.Transform, root)}{component.GetType().Name}";
            ApplyFieldRules(component, way + ".");
            foreach (var sibling in ComponentClass.Of(component).Siblings.Where(sibling => sibling.FindOn(component) is null))
            {
                Problem(way, $"needs a {sibling.Type.Name} on the same object");
            }
        }
    }

    internal void ApplyFieldRules(object owner, string prefix = "")
    {
        foreach (var member in ContentMember.Of(owner.GetType()))
        {
            if (member.Rule is { } rule && member.Get(owner) is { } value && rule.FindProblem(owner, value) is { } problem)
            {
                Problem(prefix + member.Name, problem);
            }
        }
    }

    private static string WayTo(Transform below, SceneObject root) =>
        below == root.Transform ? "" : $"{WayTo(below.Parent!, root)}children.{below.SceneObject.Name}.";
}
