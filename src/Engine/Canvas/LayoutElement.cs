namespace Bramblemane.Engine;

/// <summary>
/// Tells the layout group above how much room an object wants. Below 0 a size is left to others:
/// to the content where it is fitted, else to the rectangle as it is.
/// </summary>
[OnRectangle]
public class LayoutElement : Component
{
    [Authored]
    private float _minimumWidth = -1;

    [Authored]
    private float _minimumHeight = -1;

    [Authored]
    private float _preferredWidth = -1;

    [Authored]
    private float _preferredHeight = -1;

    [Authored]
    private float _flexibleWidth = -1;

    [Authored]
    private float _flexibleHeight = -1;

    [Authored]
    private bool _isIgnored;

    public float MinimumWidth
    {
        get => _minimumWidth;
        set => Change(ref _minimumWidth, value);
    }

    public float MinimumHeight
    {
        get => _minimumHeight;
        set => Change(ref _minimumHeight, value);
    }

    public virtual float PreferredWidth
    {
        get => _preferredWidth;
        set => Change(ref _preferredWidth, value);
    }

    public virtual float PreferredHeight
    {
        get => _preferredHeight;
        set => Change(ref _preferredHeight, value);
    }

    /// <summary>Its share of the room that is left, against the shares of its siblings.</summary>
    public float FlexibleWidth
    {
        get => _flexibleWidth;
        set => Change(ref _flexibleWidth, value);
    }

    public float FlexibleHeight
    {
        get => _flexibleHeight;
        set => Change(ref _flexibleHeight, value);
    }

    /// <summary>The group above leaves the object where it is.</summary>
    public bool IsIgnored
    {
        get => _isIgnored;
        set => Change(ref _isIgnored, value);
    }

    protected RectTransform Rectangle => (RectTransform)Transform;

    internal float Minimum(int axis) => axis == 0 ? MinimumWidth : MinimumHeight;

    internal float Preferred(int axis) => axis == 0 ? PreferredWidth : PreferredHeight;

    internal float Flexible(int axis) => axis == 0 ? FlexibleWidth : FlexibleHeight;

    protected internal override void OnEnable()
    {
        Rectangle.Element = this;
        LayoutSystem.Mark(Rectangle);
    }

    protected internal override void OnDisable()
    {
        Rectangle.Element = null;
        LayoutSystem.Mark(Rectangle);
    }

    private void Change<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value))
        {
            return;
        }

        place = value;
        if (IsActiveAndEnabled)
        {
            LayoutSystem.Mark(Rectangle);
        }
    }
}
