namespace Bramblemane.Game;

/// <summary>Lets a sign above a wild animal grow and change its colour with the animal's anxiety.</summary>
public sealed class HorseScaredMeter : Component
{
    private WildAnimal _animal = null!;

    [Authored]
    [Required]
    private ColourRamp _meterColor = null!;

    /// <summary>The scale of a calm animal's sign, and of one about to bolt.</summary>
    [Authored]
    private Vector2 _indicatorSize = new(1, 1.6f);

    [Authored]
    [Required]
    private SpriteRenderer[] _indicatorImages = [];

    protected override void OnWake() => _animal = SceneObject.RequireInParents<WildAnimal>();

    protected override void OnLateStep()
    {
        var anxiety = _animal.ShareOf(_animal.Points);
        foreach (var image in _indicatorImages)
        {
            image.Colour = _meterColor.At(anxiety);
            image.Transform.LocalScale = new Vector3(float.Lerp(_indicatorSize.X, _indicatorSize.Y, anxiety));
        }
    }
}
