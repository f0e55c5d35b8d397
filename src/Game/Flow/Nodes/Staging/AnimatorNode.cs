/*
 * Looks up the animator on Owner and the asset in Animation anew for each call; Apply leaves the
 * change to the asset, while the outputs read the animator's value under the asset's Id.
 */
namespace Bramblemane.Game;

/// <summary>Sets or reads a parameter of an animator.</summary>
public sealed class AnimatorNode : FlowRunnerNode
{
    public Input<SceneObject> Owner;
    public Input<AnimatorAnimationAsset> Animation;

    [Output]
    public int IntValue => GetAnimator().GetInt(GetParameter(AnimationType.Integer, "is not a integer type."));

    [Output]
    public bool BoolValue => GetAnimator().GetBool(GetParameter(AnimationType.Boolean, "is not a boolean type."));

    [RunnerInput]
    public void Apply() => GetAnimation().Activate(GetAnimator());

    private Animator GetAnimator() => GetComponent<Animator>(Owner, "Could not get Owner", "Could not get a Animator component on target");

    private AnimatorAnimationAsset GetAnimation() => Animation.Read() ?? throw NodeError("No animation specified");

    /// <summary>
    /// The type is checked before the Id is handed out: reading BoolValue with an Integer asset
    /// throws an error naming that asset, and the animator is not asked for a value.
    /// </summary>
    private string GetParameter(AnimationType type, string otherwise) =>
        GetAnimation() is var animation && animation.Type == type ? animation.Id : throw NodeError("Animation", animation.Name, otherwise);
}
