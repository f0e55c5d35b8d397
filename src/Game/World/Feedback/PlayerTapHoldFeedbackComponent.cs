namespace Bramblemane.Game;

/// <summary>Brings the ring that fills while the player presses a horse. It stands on a canvas.</summary>
public sealed class PlayerTapHoldFeedbackComponent : Component
{
    [Required]
    [Authored]
    private Template _templateLongPressAnimation = null!;

    protected override void OnStart() =>
        _templateLongPressAnimation.Instantiate(Transform).GetInChildren<LongPressAnimationHandler>(inactiveToo: true)?.Setup();
}
