namespace Bramblemane.Game;

/// <summary>Makes an animated body go and act by numbers, and tells the others of every action.</summary>
public abstract class ActionAnims : Component
{
    private static readonly int Forward = Engine.Animator.Hash("Forward");
    private static readonly int OneShotActionIndex = Engine.Animator.Hash("OneShotActionIndex");
    private static readonly int LoopingActionIndex = Engine.Animator.Hash("LoopingActionIndex");
    private static readonly int InLoopingState = Engine.Animator.Hash("IsInLoopingState");

    public int OneShotAction => Animator?.GetInt(OneShotActionIndex) ?? 0;

    public int LoopingAction => Animator?.GetInt(LoopingActionIndex) ?? 0;

    public bool IsInOneShot => OneShotAction > 0;

    public bool IsInLooping => LoopingAction > 0;

    public bool IsInLoopingState => Animator?.GetBool(InLoopingState) == true;

    public virtual bool IsInActionAnimation => IsInOneShot || IsInLooping || IsInLoopingState;

    /// <summary>Null for a body that could not be made.</summary>
    protected abstract Animator? Animator { get; }

    public void PlayAnimation(AnimatorAnimationAsset animation) => PlayAnimation(animation.Type, animation.Value, animation.Name);

    /// <param name="checkCurrent">Leaves an action alone that plays already.</param>
    public void PlayAnimation(AnimatorAnimationAsset animation, bool checkCurrent)
    {
        if (!checkCurrent || ParameterOf(animation.Type) is not { } parameter || Animator?.GetInt(parameter) != animation.Value)
        {
            PlayAnimation(animation);
        }
    }

    public void PlayAnimation(AnimationType type, int value, string animationName)
    {
        if (ParameterOf(type) is { } parameter)
        {
            Animator?.SetInt(parameter, value);
            EventManager<Animations.ChangedEvent>.Invoke(new(SceneObject, type, value));
        }
        else if (animationName.Length > 0)
        {
            Log.OE(this, "Unsupported Animation Type:", animationName);
        }
    }

    public void PlayOneShot(int animation) => PlayAnimation(AnimationType.OneShot, animation, "");

    public void PlayLooping(int animation) => PlayAnimation(AnimationType.Looping, animation, "");

    public void StopLooping() => PlayLooping(0);

    /// <summary>The number of the animator that says which action of a kind plays; null for kinds this body does not know.</summary>
    protected virtual int? ParameterOf(AnimationType type) => type switch
    {
        AnimationType.OneShot => OneShotActionIndex,
        AnimationType.Looping => LoopingActionIndex,
        _ => null,
    };

    /// <summary>0 stands, 0.5 walks, 1 runs.</summary>
    protected void ShowSpeed(float speedBy01) => Animator?.SetFloat(Forward, speedBy01);
}
