namespace Bramblemane.Game;

/// <summary>Makes a horse go and act, and tells the others of every action.</summary>
public sealed class HorseCharacterAnims : Component
{
    private static readonly int Forward = Animator.Hash("Forward");
    private static readonly int OneShotActionIndex = Animator.Hash("OneShotActionIndex");
    private static readonly int LoopingActionIndex = Animator.Hash("LoopingActionIndex");
    private static readonly int InLoopingState = Animator.Hash("IsInLoopingState");

    private HorseMover? _mover;
    private Animator? _animator;

    public int OneShotAction => _animator?.GetInt(OneShotActionIndex) ?? 0;

    public int LoopingAction => _animator?.GetInt(LoopingActionIndex) ?? 0;

    public bool IsInOneShot => OneShotAction > 0;

    public bool IsInLooping => LoopingAction > 0;

    public bool IsInLoopingState => _animator?.GetBool(InLoopingState) == true;

    public bool IsInActionAnimation => IsInOneShot || IsInLooping || IsInLoopingState;

    /// <summary>0 stands, 0.5 walks, 1 runs.</summary>
    public float HorseSpeedBy01 => _mover?.SpeedBy01 ?? 0;

    public void PlayAnimation(AnimatorAnimationAsset animation) => PlayAnimation(animation.Type, animation.Value, animation.Name);

    /// <param name="checkCurrent">Leaves an action alone that plays already.</param>
    public void PlayAnimation(AnimatorAnimationAsset animation, bool checkCurrent)
    {
        var current = animation.Type switch
        {
            AnimationType.OneShot => OneShotAction,
            AnimationType.Looping => LoopingAction,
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
                PlayLooping(value);
                break;
            default:
                if (animationName.Length > 0)
                {
                    Log.OE(this, "Unsupported Animation Type:", animationName);
                }

                break;
        }
    }

    public void PlayOneShot(int animation) => Play(OneShotActionIndex, AnimationType.OneShot, animation);

    public void PlayLooping(int animation) => Play(LoopingActionIndex, AnimationType.Looping, animation);

    public void StopLooping() => PlayLooping(0);

    protected override void OnWake()
    {
        _mover = Get<HorseMover>();
        _animator = Get<HorseData>()?.Animator;
    }

    protected override void OnStart()
    {
        if (_animator is not null)
        {
            _animator.SkipsUnseen = true;
        }
    }

    protected override void OnLateStep() => _animator?.SetFloat(Forward, HorseSpeedBy01);

    private void Play(int parameter, AnimationType type, int index)
    {
        _animator?.SetInt(parameter, index);
        EventManager<Animations.ChangedEvent>.Invoke(new(SceneObject, type, index));
    }
}
