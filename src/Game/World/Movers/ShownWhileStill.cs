namespace Bramblemane.Game;

/// <summary>Switches something on once the player has stood still for a while, and off at the next step: the music of the cave.</summary>
public sealed class ShownWhileStill : Component
{
    [Authored]
    [Required]
    private SceneObject _shown = null!;

    [Authored]
    private float _afterSeconds = 4;

    private float _stillSeconds;

    protected override void OnStep()
    {
        _stillSeconds = GameLevel.Instance?.Player is { Controller.IsStandingStill: true } ? _stillSeconds + Clock.Delta : 0;
        _shown.ActiveSelf = _stillSeconds >= _afterSeconds;
    }
}
