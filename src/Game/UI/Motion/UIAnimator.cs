/*
 * Runs an Animator and reports its end to a single callback. ResetAndPlay and SetParameter start
 * it and store the callback; entering the state with the UIExitAnimationBehaviour calls
 * AnimationComplete, which sets IsDone and invokes it. Each start replaces the callback of the one
 * before, even with null.
 */
namespace Bramblemane.Game;

/// <summary>A moment in an animation that code waits for.</summary>
public enum UIAnimatorEventEnum
{
    None,
}

/// <summary>Plays the animation of an element and tells when it is over: when its animator enters the exit state.</summary>
[OnRectangle]
public sealed class UIAnimator : Component
{
    [Authored]
    private Animator? _animator;

    [Authored]
    private bool _stopOnEnable;

    private Action? _callback;
    private Action<UIAnimatorEventEnum>? _animationEventCallback;

    /// <summary>
    /// Without an authored animator it is looked up on this element, again on each use until one is
    /// found.
    /// </summary>
    public Animator? Animator => _animator ??= Get<Animator>();

    public bool IsDone { get; private set; }

    public void Play() => Animator?.Enabled = true;

    /// <summary>Freezes it where it is.</summary>
    public void Stop() => Animator?.Enabled = false;

    public void StopAndFinish()
    {
        // Ends the wait at once, without the exit state having been reached.
        Stop();
        AnimationComplete();
    }

    /// <summary>Plays from the beginning.</summary>
    public void ResetAndPlay(Action? onComplete = null, Action<UIAnimatorEventEnum>? animationEvent = null)
    {
        IsDone = false;
        Play();
        Animator?.Rebind();
        // SetParameter leaves this callback alone, so events go on to the receiver named here.
        _animationEventCallback = animationEvent;
        Await(onComplete);
    }

    /// <summary>Pulls a trigger.</summary>
    public void SetParameter(string id, Action? onComplete = null) => Set(animator => animator.SetTrigger(id), onComplete);

    public void SetParameter(string id, int param, Action? onComplete = null) => Set(animator => animator.SetInt(id, param), onComplete);

    public void SetParameter(string id, bool param, Action? onComplete = null) => Set(animator => animator.SetBool(id, param), onComplete);

    public void AnimationComplete()
    {
        IsDone = true;
        // The callback stays stored, so entering the exit state again without a new start invokes
        // it again.
        _callback?.Invoke();
    }

    /// <summary>Called by the animation itself.</summary>
    public void TimelineEvent(UIAnimatorEventEnum eventName) => _animationEventCallback?.Invoke(eventName);

    protected override void OnEnable()
    {
        if (_stopOnEnable)
        {
            Stop();
        }

        ConnectExitState();
    }

    private void Set(Action<Animator> change, Action? onComplete)
    {
        IsDone = false;
        Play();
        if (Animator is { } animator)
        {
            change(animator);
        }

        Await(onComplete);
    }

    private void Await(Action? onComplete)
    {
        _callback = onComplete;
        ConnectExitState();
    }

    /// <summary>
    /// Without an animator or an exit behaviour nothing is connected, and the wait ends only by
    /// AnimationComplete or StopAndFinish being called.
    /// </summary>
    private void ConnectExitState() => Animator?.GetBehaviour<UIExitAnimationBehaviour>()?.CompleteCallback = AnimationComplete;
}
