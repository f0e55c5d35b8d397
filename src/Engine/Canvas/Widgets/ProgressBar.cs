using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows a share of a whole by the length of its filling, which keeps its round ends.</summary>
[OnRectangle]
public sealed class ProgressBar : Component, IMindsSize
{
    [Required]
    public RectTransform? Fill;

    [Authored]
    private float _value;

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    public void OnResized() => Show();

    protected internal override void OnEnable() => Show();

    private void Show()
    {
        if (Fill?.Parent is not RectTransform track)
        {
            return;
        }

        var room = track.Size.X - (2 * Fill.OffsetMin.X);
        var length = MathF.Max(MathF.Min(Fill.Size.Y, room), room * _value);
        Fill.SceneObject.ActiveSelf = _value > 0;
        Fill.Place(Vector2.Zero, Vector2.UnitY, Fill.OffsetMin, new Vector2(Fill.OffsetMin.X + length, Fill.OffsetMax.Y));
    }
}
