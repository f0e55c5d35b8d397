namespace Bramblemane.Game;

/// <summary>Makes all taken cells stand out while something is in the hand, through the one material that their feet share.</summary>
public sealed class FootprintFade : Component
{
    private const string Colour = "_SquareColor";

    private float _fade;

    [Sibling]
    private GridController _gridController = null!;

    [Authored]
    private float _fadeTime = 0.3f;

    [Authored]
    private float _minMatAlpha = 0.05f;

    [Authored]
    private float _maxMatAlpha = 0.5f;

    public bool IsStrong { get; set; }

    public void Reset() => Show(0);

    protected override void OnStep()
    {
        if (_fade != (IsStrong ? 1 : 0))
        {
            Show(_fade + ((IsStrong ? Clock.Delta : -Clock.Delta) / _fadeTime));
        }
    }

    private void Show(float fade)
    {
        _fade = Math.Clamp(fade, 0, 1);
        var material = _gridController.StandardFootprintmaterial;
        material.SetColour(Colour, material.GetColour(Colour).WithAlpha(float.Lerp(_minMatAlpha, _maxMatAlpha, _fade)));
    }
}
