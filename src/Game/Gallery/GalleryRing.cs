namespace Bramblemane.Game;

/// <summary>Shows something while anybody is inside the trigger on its object.</summary>
public sealed class GalleryRing : Component, ITriggerListener
{
    private int _inside;

    [Required]
    public SceneObject? Shown;

    public void OnTriggerEnter(Collider other) => Count(1);

    public void OnTriggerExit(Collider other) => Count(-1);

    protected override void OnStart() => Count(0);

    private void Count(int change)
    {
        _inside += change;
        if (Shown.OrNone() is { } shown)
        {
            shown.ActiveSelf = _inside > 0;
        }
    }
}
