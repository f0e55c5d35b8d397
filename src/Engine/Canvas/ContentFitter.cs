namespace Bramblemane.Engine;

/// <summary>Makes a rectangle as large as what it holds: its text, or what its layout group arranges.</summary>
[OnRectangle]
public sealed class ContentFitter : Component
{
    public bool FitsWidth = true;

    public bool FitsHeight = true;

    /// <summary>Room to add around the content.</summary>
    public Edges Padding;

    internal bool Fits(int axis) => axis == 0 ? FitsWidth : FitsHeight;

    protected internal override void OnEnable()
    {
        ((RectTransform)Transform).Fitter = this;
        LayoutSystem.Mark((RectTransform)Transform);
    }

    protected internal override void OnDisable() => ((RectTransform)Transform).Fitter = null;
}
