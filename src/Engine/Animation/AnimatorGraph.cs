namespace Bramblemane.Engine;

/// <summary>What an animated body can do and when, described in content and shared by all bodies of its kind.</summary>
public sealed class AnimatorGraph : DataAsset
{
    public Dictionary<string, AnimatorParameter> Parameters = [];

    /// <summary>From the one that moves the whole body to those that cover parts of it.</summary>
    public Dictionary<string, AnimatorLayer> Layers = [];

    private AnimatorPlan? _plan;

    internal AnimatorPlan Plan => _plan ??= new AnimatorPlan(this);

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Layers.Count > 0, nameof(Layers), "an animator needs at least one layer");
        var plan = new AnimatorPlan(this);
        foreach (var problem in plan.Problems)
        {
            check.Problem(nameof(Layers), problem);
        }

        foreach (var node in plan.Nodes)
        {
            check.RequireClips(nameof(Layers), node.Gaits.Select(gait => gait.Clip).Append(node.State.Clip));
        }
    }
}
