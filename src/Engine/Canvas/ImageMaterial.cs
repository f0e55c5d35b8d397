namespace Bramblemane.Engine;

/// <summary>A treatment that images share: greyed out, or a silhouette in the image's own colour.</summary>
public sealed class ImageMaterial : DataAsset
{
    /// <summary>1 takes all colour away.</summary>
    public float Greyness;

    /// <summary>1 leaves nothing but the outline, filled.</summary>
    public float Flatness;

    public Rgba Tint = Rgba.White;
}
