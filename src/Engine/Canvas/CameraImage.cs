namespace Bramblemane.Engine;

/// <summary>
/// Shows what a camera sees, drawn for exactly the pixels that the rectangle covers in the window, smoothed at the edges. Give the camera a
/// <see cref="Camera.Subject"/>, and any number of them can stand in one scene without seeing each other's things.
/// </summary>
public sealed class CameraImage : RawImage
{
    /// <summary>Each pixel shown is the mean of so many across and down.</summary>
    private const int Fineness = 2;

    [Required]
    public Camera? Camera;

    protected internal override void OnStep()
    {
        var (width, height) = (PixelSize.Width * Fineness, PixelSize.Height * Fineness);
        if (Camera is null || (Texture is { } current && current.Width == width && current.Height == height))
        {
            return;
        }

        Texture?.Dispose();
        var target = new RenderTexture(width, height);
        (Texture, Camera.Target) = (target, target);
    }

    protected internal override void OnDestroy()
    {
        Texture?.Dispose();
        Texture = null;
    }
}
