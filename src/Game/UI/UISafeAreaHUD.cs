namespace Bramblemane.Game;

/// <summary>Moves a part of the display over the world out from under a cut-out of the screen.</summary>
[OnRectangle]
public sealed class UISafeAreaHUD : Component
{
    public bool PaddingLeft;

    public bool PaddingRight;

    /// <summary>Added to the cut-out's width.</summary>
    public float ImageWidthOffset = 30;

    private float _safeAreaOffsetFromScreen;
    private Vector3 _startPosition;
    private bool _hasChangedSafeArea;

    private bool ShouldPad => (PaddingLeft && Display.Orientation == ScreenOrientation.LandscapeLeft)
        || (PaddingRight && Display.Orientation == ScreenOrientation.LandscapeRight);

    /// <summary>The local position the element should have now, which it takes.</summary>
    public Vector3 CalculateSafeArea()
    {
        if (ShouldPad)
        {
            PadSafeArea();
        }
        else if (_hasChangedSafeArea)
        {
            ResetSafeArea();
        }

        return Transform.LocalPosition;
    }

    public void PadSafeArea()
    {
        var offset = PaddingRight ? -_safeAreaOffsetFromScreen : _safeAreaOffsetFromScreen;
        Transform.LocalPosition = _startPosition + new Vector3(offset, 0, 0);
        _hasChangedSafeArea = true;
    }

    public void ResetSafeArea()
    {
        Transform.LocalPosition = _startPosition;
        _hasChangedSafeArea = false;
    }

    protected override void OnWake()
    {
        _startPosition = Transform.LocalPosition;
        if (Display.SafeArea.Width == Display.Width)
        {
            Destroy();
            return;
        }

        _safeAreaOffsetFromScreen = ImageWidthOffset + (Display.SafeArea.X * 0.5f);
        if (ShouldPad)
        {
            PadSafeArea();
        }
    }
}
