namespace Bramblemane.Game;

/// <summary>Makes an animated person go, ride and act, and tells the others of every action.</summary>
public abstract class CharacterAnimsBase : Component
{
    private static readonly int Forward = Animator.Hash("Forward");
    private static readonly int Mounted = Animator.Hash("Mounted");
    private static readonly int MountFromRightSide = Animator.Hash("MountFromRightSide");
    private static readonly int OneShotActionIndex = Animator.Hash("OneShotActionIndex");
    private static readonly int LoopingActionIndex = Animator.Hash("LoopingActionIndex");
    private static readonly int ReactToAccessoryIndex = Animator.Hash("ReactToAccessoryIndex");
    private static readonly int InLoopingState = Animator.Hash("IsInLoopingState");
    private static readonly int ForceMountTrigger = Animator.Hash("ForceMount");

    [Authored]
    [Required]
    private Animator _animator = null!;

    public int OneShotAction => _animator.GetInt(OneShotActionIndex);

    public int LoopingAction => _animator.GetInt(LoopingActionIndex);

    public int ReactToAccessoryAction => _animator.GetInt(ReactToAccessoryIndex);

    public bool IsInOneShot => OneShotAction > 0;

    public bool IsInLooping => LoopingAction > 0;

    public bool IsReactingToAccessory => ReactToAccessoryAction > 0;

    public bool IsInLoopingState => _animator.GetBool(InLoopingState);

    public bool IsInActionAnimation => IsInOneShot || IsInLooping || IsInLoopingState || IsReactingToAccessory;

    /// <summary>0 stands, 0.5 walks, 1 runs.</summary>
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

    public void PlayAnimation(AnimatorAnimationAsset animation) => PlayAnimation(animation.Type, animation.Value, animation.Name);

    /// <param name="checkCurrent">Leaves an action alone that plays already.</param>
    public void PlayAnimation(AnimatorAnimationAsset animation, bool checkCurrent)
    {
        var current = animation.Type switch
        {
            AnimationType.OneShot => OneShotAction,
            AnimationType.Looping => LoopingAction,
            AnimationType.ReactToAccessory => ReactToAccessoryAction,
            _ => (int?)null,
        };
        if (!checkCurrent || current != animation.Value)
        {
            PlayAnimation(animation);
        }
    }

    public void PlayAnimation(AnimationType type, int value, string animationName)
    {
        switch (type)
        {
            case AnimationType.OneShot:
                PlayOneShot(value);
                break;
            case AnimationType.Looping:
                Play(LoopingActionIndex, type, value);
                break;
            case AnimationType.ReactToAccessory:
                Play(ReactToAccessoryIndex, type, value);
                break;
            default:
                if (animationName.Length > 0)
                {
                    Log.OE(this, "Unsupported Animation Type:", animationName);
                }

                break;
        }
    }

    public void StopLooping() => Play(LoopingActionIndex, AnimationType.Looping, 0);

    protected void PlayOneShot(int index) => Play(OneShotActionIndex, AnimationType.OneShot, index);

    protected override void OnLateStep() => _animator.SetFloat(Forward, PlayerSpeedBy01);

    private void Play(int parameter, AnimationType type, int index)
    {
        _animator.SetInt(parameter, index);
        EventManager<Animations.ChangedEvent>.Invoke(new(SceneObject, type, index));
    }
}
