namespace Bramblemane.Game;

/// <summary>Shows a ring wherever the player's finger comes down on something. It stands on a canvas.</summary>
public sealed class PlayerTapFeedbackComponent : Component
{
    [Required]
    [Authored]
    private Template _tapFeedbackTemplate = null!;

    protected override void OnStart() => this.Listen<Player.FingerDownEvent>(OnFingerDown);

    private void OnFingerDown(Player.FingerDownEvent down) =>
        _tapFeedbackTemplate.Instantiate(Transform).GetInChildren<TapAnimationHandler>()?.ActivateAtPosition(down.Point);
}
