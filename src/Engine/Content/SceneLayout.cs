namespace Bramblemane.Engine;

/// <summary>The objects that stand in a scene when it is loaded, by name, written as those of a template are.</summary>
public sealed class SceneLayout : DataAsset
{
    private static readonly Scene Workshop = new("Scene layouts", isDormant: true);

    [Required]
    public ContentNode Objects = ContentNode.OfMap();

    /// <summary>Whether one of its objects has a <typeparamref name="T"/>. Builds them all to see: for checks, not for play.</summary>
    public bool Has<T>()
        where T : Component
    {
        var roots = Build(_ => { });
        var isThere = roots.Exists(root => root.GetInChildren<T>(inactiveToo: true) is not null);
        roots.ForEach(root => Lifecycle.DestroyNow(root));
        return isThere;
    }

    /// <summary>Every name that is written into that field of a <typeparamref name="T"/>, here or in a template used here. Builds nothing.</summary>
    public IEnumerable<string> FindNames<T>(string field)
        where T : Component
    {
        return Objects.Fields.SelectMany(entry => Search(entry.Value));

        IEnumerable<string> Search(ContentNode written)
        {
            var node = written["uses"] is { } used && Assets.Find<Template>(used.Text) is { } template ? written.Over(template.Source) : written;
            var below = (node["children"]?.Fields ?? []).SelectMany(child => Search(child.Value));
            return node[typeof(T).Name]?[field] is { } name ? below.Prepend(name.Text) : below;
        }
    }

    protected internal override void Check(ContentCheck check)
    {
        foreach (var built in Build(check.Add))
        {
            check.ApplyFieldRules(built, $"objects.{built.Name}.");
            Lifecycle.DestroyNow(built);
        }
    }

    /// <summary>Destroys copies that were built ahead for a scene that was then never shown.</summary>
    internal static void ForgetCopies()
    {
        foreach (var root in Workshop.Roots.ToArray())
        {
            Lifecycle.DestroyNow(root);
        }
    }

    internal List<SceneObject> CopyObjects() => Build(Problems.Log);

    private List<SceneObject> Build(Action<ContentProblem> report)
    {
        var problems = new List<ContentProblem>();
        var reader = new ContentReader(Assets.Index, problems);
        reader.Enter(Name);
        var built = new ObjectForm(reader).Build(Objects.Fields, Workshop);
        problems.ForEach(report);
        return built;
    }
}

internal static class Problems
{
    /// <summary>The run checks the content and lists its mistakes itself.</summary>
    public static bool AreListed { get; set; }

    public static void Log(ContentProblem problem)
    {
        if (!AreListed)
        {
            EngineLog.Error(problem.ToString());
        }
    }
}
