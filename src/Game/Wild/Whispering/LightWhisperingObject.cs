namespace Bramblemane.Game;

/// <summary>The small light, whose colour says whether the player holds it.</summary>
public sealed class LightWhisperingObject : Component
{
    [Authored]
    [Required]
    private SpriteRenderer _renderer = null!;

    [Authored]
    private Rgba _heldColour = new(0, 1, 0, 1);

    [Authored]
    private Rgba _lostColour = new(1, 0, 0, 1);

    /// <summary>Counts for one step.</summary>
    public bool HitThisFrame { get; set; }

    protected override void OnLateStep()
    {
        _renderer.Colour = HitThisFrame ? _heldColour : _lostColour;
        HitThisFrame = false;
    }
}
