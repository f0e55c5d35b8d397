namespace Bramblemane.Game;

/// <summary>Moves a preview from frame to frame, as a menu does whose pages share one.</summary>
public sealed class GalleryPreview : Component
{
    [Required]
    public RTRawImageRenderer? Preview;

    [Required]
    public RectTransform[] Frames = [];

    private int _moves;

    public void Move() => Preview!.SetViewPort(Frames[_moves++ % Frames.Length]);

    protected override void OnStart() => Move();
}
