namespace Bramblemane.Engine;

/// <summary>
/// Shows what a camera sees, drawn for exactly the pixels that the rectangle covers in the window, smoothed at the edges. Give the camera a
/// <see cref="Camera.Subject"/>, and any number of them can stand in one scene without seeing each other's things.
/// </summary>
public sealed class CameraImage : RawImage
{
    /// <summary>Each pixel shown is the mean of so many across and down.</summary>
    private const int Fineness = 2;

    /// <summary>It draws for this image alone: never onto the screen, and not while the image is hidden.</summary>
    [Required]
    [Authored]
    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            if (Stage != ComponentStage.Dormant)
            {
                LeadCamera();
            }
        }
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        LeadCamera();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Camera.OrNone()?.Enabled = false;
    }

    protected internal override void OnStep() => LeadCamera();

    protected internal override void OnDestroy()
    {
        Texture?.Dispose();
        Texture = null;
    }

    private void LeadCamera()
    {
        if (Camera is null)
        {
            return;
        }

        var (width, height) = (PixelSize.Width * Fineness, PixelSize.Height * Fineness);
        if (Texture is not { } current || current.Width != width || current.Height != height)
        {
            Texture?.Dispose();
            Texture = new RenderTexture(width, height);
        }

        Camera.Target = (RenderTexture)Texture;
        Camera.Enabled = IsActiveAndEnabled;
    }
}
