using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>An object described in content, of which any number can be made.</summary>
public sealed class Template : DataAsset, IReadsContent
{
    private static readonly Scene Workshop = new("Templates", isDormant: true);
    private SceneObject? _pattern;

    /// <summary>The object as described, never alive: its components can be read without making one.</summary>
    public SceneObject Pattern => _pattern ??= BuildPattern(Problems.Log);

    /// <summary>Makes one in the active scene, or under <paramref name="parent"/> with the template's own local placement. Its hooks have run when this returns.</summary>
    public SceneObject Instantiate(Transform? parent = null) => Place(Copier.Copy(Pattern, Workshop), parent, keepWorld: false);

    public SceneObject Instantiate(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var made = Copier.Copy(Pattern, Workshop);
        made.Transform.SetPose(position, rotation);
        return Place(made, parent, keepWorld: true);
    }

    /// <summary>Does now what makes the first <see cref="Instantiate(Transform?)"/> slower than later ones. No hook runs.</summary>
    public void Prepare()
    {
        if (_pattern is null)
        {
            Lifecycle.DestroyNow(Copier.Copy(Pattern, Workshop));
        }
    }

    /// <summary>Makes another object like one that is alive.</summary>
    public static SceneObject Copy(SceneObject source, Transform? parent = null, bool keepWorld = false) =>
        Place(Copier.Copy(source, Workshop), parent, keepWorld);

    /// <summary>A template is only built when first used; the fields stay as they were written until then.</summary>
    public void ReadContent(ContentNode node, ContentReader reader)
    {
    }

    protected internal override void Check(ContentCheck check)
    {
        var built = BuildPattern(check.Add);
        check.ApplyFieldRules(built, "");
        Lifecycle.DestroyNow(built);
    }

    private static SceneObject Place(SceneObject made, Transform? parent, bool keepWorld)
    {
        if (parent is null)
        {
            made.MoveTo(SceneLoader.Active);
            Lifecycle.RefreshHierarchy(made);
        }
        else
        {
            made.Transform.SetParent(parent, keepWorld);
        }

        return made;
    }

    private SceneObject BuildPattern(Action<ContentProblem> report)
    {
        var problems = new List<ContentProblem>();
        var reader = new ContentReader(Assets.Index, problems);
        reader.Enter(Name);
        var pattern = new ObjectForm(reader).Build([new(Name, Source)], Workshop)[0];
        problems.ForEach(report);
        return pattern;
    }
}
