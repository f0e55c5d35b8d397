/*
 * Adds riding and reactions to accessories to the numbered actions of the base class. Subclasses
 * supply the speed, which is passed to the animator in the late step. Actions still go through the
 * inherited PlayAnimation, which asks ParameterOf here which number to set.
 */
namespace Bramblemane.Game;

/// <summary>Makes an animated person go, ride and act.</summary>
public abstract class CharacterAnimsBase : ActionAnims
{
    private static readonly int Mounted = Engine.Animator.Hash("Mounted");
    private static readonly int MountFromRightSide = Engine.Animator.Hash("MountFromRightSide");
    private static readonly int ReactToAccessoryIndex = Engine.Animator.Hash("ReactToAccessoryIndex");
    private static readonly int ForceMountTrigger = Engine.Animator.Hash("ForceMount");

    [Authored]
    [Required]
    private Animator _animator = null!;

    public int ReactToAccessoryAction => _animator.GetInt(ReactToAccessoryIndex);

    public bool IsReactingToAccessory => ReactToAccessoryAction > 0;

    /// <summary>
    /// Reactions have a number of their own, so without this a reacting person would seem free, and
    /// code that waits for the action to end would go on too early.
    /// </summary>
    public override bool IsInActionAnimation => base.IsInActionAnimation || IsReactingToAccessory;

    protected override Animator Animator => _animator;

    protected abstract float PlayerSpeedBy01 { get; }

    public void SetMounted(bool isMounted, bool mountedRightSide)
    {
        _animator.SetBool(MountFromRightSide, mountedRightSide);
        _animator.SetBool(Mounted, isMounted);
    }

    /// <summary>Sits in the saddle without getting up into it.</summary>
    public void ForceMount()
    {
        _animator.SetBool(Mounted, true);
        _animator.SetTrigger(ForceMountTrigger);
    }

    /// <summary>
    /// Without this case a reaction would find no parameter in the base class and would not be
    /// played.
    /// </summary>
    protected override int? ParameterOf(AnimationType type) =>
        type == AnimationType.ReactToAccessory ? ReactToAccessoryIndex : base.ParameterOf(type);

    protected override void OnLateStep() => ShowSpeed(PlayerSpeedBy01);
}
