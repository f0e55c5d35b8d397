namespace Bramblemane.Game;

/// <summary>Lets its camera show a blurred still in place of what it sees, which costs next to nothing to draw.</summary>
public sealed class StaticFrameCamera : Component
{
    /// <summary>How often the still is blurred; 0 leaves it sharp.</summary>
    [Authored]
    private int _passes = 1;

    /// <summary>It belongs to this camera from now on. Without one, the camera shows what it sees.</summary>
    public RenderTexture? RenderFrame
    {
        get;
        set
        {
            field?.Dispose();
            field = value;
            value?.Blur(_passes);
            Get<Camera>()?.Still = value;
        }
    }

    protected override void OnDestroy() => RenderFrame = null;
}
