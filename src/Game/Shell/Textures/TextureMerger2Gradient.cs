namespace Bramblemane.Game;

/// <summary>Colours that several patterns share.</summary>
public sealed class TextureMerger2Gradient : DataAsset
{
    [Required]
    public ColourRamp Gradient = null!;
}
