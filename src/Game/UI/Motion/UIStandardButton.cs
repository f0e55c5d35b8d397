namespace Bramblemane.Game;

/// <summary>Draws the eye to a button with a ring that flashes around it.</summary>
[OnRectangle]
public sealed class UIStandardButton : Component
{
    private static readonly int IdFlash = Animator.Hash("Flash");

    [Required]
    [Authored]
    private SceneObject _ring = null!;

    private Animator? _ringAnimator;

    /// <summary>Does nothing while the ring is switched off.</summary>
    public bool Flashing
    {
        get => _ringAnimator is { IsActiveAndEnabled: true } animator && animator.GetBool(IdFlash);
        set
        {
            if (_ringAnimator is { IsActiveAndEnabled: true } animator)
            {
                animator.SetBool(IdFlash, value);
            }
        }
    }

    protected override void OnWake() => _ringAnimator = _ring.Get<Animator>();
}
