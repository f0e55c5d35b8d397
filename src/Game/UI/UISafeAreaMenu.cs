/*
 * OnWake measures the untouched menu and applies the current orientation; OnStep then acts only
 * when the orientation changes. A menu stretched over its whole parent is fitted by its anchors,
 * another by its local position, and both are scaled down as well. The measured values are the
 * base of every later change, so turning the screen back and forth adds nothing up.
 */
namespace Bramblemane.Game;

/// <summary>Shrinks and moves a menu so that it keeps clear of a cut-out of the screen.</summary>
[OnRectangle]
public sealed class UISafeAreaMenu : Component
{
    /// <summary>
    /// Half the part of the screen's width that the menu leaves free: a menu 1600 wide on a screen
    /// of 2000 gives 0.1.
    /// </summary>
    private float _paddingScale;
    private bool _fullStretch;
    private bool _hasChangedSafeArea;
    private Vector3 _startPosition;
    private ScreenOrientation _lastOrientation = ScreenOrientation.LandscapeLeft;

    private RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>1: the cut-out is on the left, -1: on the right. The two are not mirror images.</summary>
    public void SetAndScaleSafeArea(int moveInt)
    {
        var safeX = Display.SafeArea.X;
        var share = safeX / Display.Width * 0.25f;
        if (_fullStretch)
        {
            // With a width of 2000 and a safe X of 100, share is 0.0125: the anchors run from
            // 0.025 to 1 for a cut-out on the left, and from -0.0125 to 0.9625 for one on the
            // right. Either way they span 0.975.
            Rectangle.AnchorMin = new Vector2(moveInt == -1 ? -share : 2 * share, 0);
            Rectangle.AnchorMax = new Vector2(moveInt == -1 ? 1 - (3 * share) : 1, 1);
        }
        else
        {
            // With the same numbers and a padding scale of 0.1 this is 0.1 * 1900 - 50 = 140, to
            // the right for 1 and to the left for -1.
            var way = (_paddingScale * (Display.Width - safeX)) - (safeX * 0.5f);
            Transform.LocalPosition = _startPosition + new Vector3(way * moveInt, 0, 0);
        }

        Transform.LocalScale = new Vector3(1 - (2 * share), 1 - (2 * share), 1);
        _hasChangedSafeArea = true;
    }

    public void ResetSafeArea()
    {
        if (_fullStretch)
        {
            (Rectangle.AnchorMin, Rectangle.AnchorMax) = (Vector2.Zero, Vector2.One);
        }
        else
        {
            Transform.LocalPosition = _startPosition;
        }

        Transform.LocalScale = Vector3.One;
        _hasChangedSafeArea = false;
    }

    protected override void OnWake()
    {
        if (Display.SafeArea.Width == Display.Width)
        {
            Destroy();
            return;
        }

        // Must be read before Follow, which changes the anchors and the position. ResetSafeArea
        // relies on this exact test when it puts back zero and one.
        _fullStretch = Rectangle.AnchorMin == Vector2.Zero && Rectangle.AnchorMax == Vector2.One;
        _startPosition = Transform.LocalPosition;
        _paddingScale = (Display.Width - Rectangle.Size.X) / Display.Width * 0.5f;
        _lastOrientation = Display.Orientation;
        Follow();
    }

    protected override void OnStep()
    {
        if (_lastOrientation == Display.Orientation)
        {
            return;
        }

        _lastOrientation = Display.Orientation;
        Follow();
    }

    private void Follow()
    {
        switch (_lastOrientation)
        {
            case ScreenOrientation.LandscapeRight:
                SetAndScaleSafeArea(-1);
                break;
            case ScreenOrientation.LandscapeLeft:
                SetAndScaleSafeArea(1);
                break;
            default:
                if (_hasChangedSafeArea)
                {
                    ResetSafeArea();
                }

                break;
        }
    }
}
