/*
 * ActivateAtPosition plays the ring's animation, which destroys the object at its end. A long
 * press or a drag takes over from it: the first enlarges the ring and then fades it, the second
 * fades it at once. Every one of these ways ends in the destruction of the object.
 */
namespace Bramblemane.Game;

/// <summary>The ring that shows where the player touched the world.</summary>
[OnRectangle]
public sealed class TapAnimationHandler : Component
{
    [Required]
    [Authored]
    private UIAnimator _uiAnimator = null!;

    [Required]
    [Authored]
    private Image _ring1 = null!;

    [Authored]
    private float _fadeTimeOnAbort = 0.2f;

    [Authored]
    private float _tapAndHoldAnimTime = 0.1f;

    [Authored]
    private float _tapAndHoldAnimSize = 1.7f;

    /// <summary>
    /// A drag can start the fade while the long-press sequence still runs, whose end calls FadeOut
    /// again; the flag lets only the first call through.
    /// </summary>
    private bool _startedFade;

    /// <summary>Takes the finger's place on the screen.</summary>
    public void ActivateAtPosition(Vector3 position)
    {
        Transform.Position = position;
        Transform.LocalScale = Vector3.One;
        _uiAnimator.ResetAndPlay(SceneObject.Destroy);
    }

    protected override void OnStart()
    {
        this.Listen<Player.InputDragEvent>(OnInputDragEvent);
        this.Listen<Player.BegunLongPressEvent>(OnBegunLongPressEvent);
    }

    private void OnBegunLongPressEvent(Player.BegunLongPressEvent press)
    {
        // Left running, the animation would reach its end and destroy the object during the tweens
        // below. With the default times the ring grows for 0.1 s and then fades for 0.2 s.
        _uiAnimator.Stop();
        new TweenSequence(SceneObject)
            .Append(_ring1.Transform.TweenScale(_tapAndHoldAnimSize, _tapAndHoldAnimTime))
            .Join(Fade(1, _tapAndHoldAnimTime))
            .OnComplete(FadeOut);
    }

    private void OnInputDragEvent(Player.InputDragEvent drag)
    {
        // One drag is enough to end the ring, so later drag events need not arrive here.
        EventManager<Player.InputDragEvent>.Unsubscribe(OnInputDragEvent);
        FadeOut();
    }

    private void FadeOut()
    {
        if (_startedFade)
        {
            return;
        }

        _startedFade = true;
        _uiAnimator.Stop();
        Fade(0, _fadeTimeOnAbort).OnComplete(SceneObject.Destroy);
    }

    private ValueTween<float> Fade(float alpha, float seconds) =>
        Tweens.Move(SceneObject, () => _ring1.Color.A, value => _ring1.Color = _ring1.Color with { A = value }, alpha, seconds);
}
