/*
 * Maps a number between Minimum and Maximum to a place along a track and back. Presses and drags
 * go through Follow, and directional moves through OnMove; both set Value, which rounds, clamps,
 * redraws and then tells OnChange and the listeners. Follow and Show must keep using the same
 * travel, the track less one handle width, or the handle would drift from the pointer.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Lets the player choose a number by dragging a handle along a track.</summary>
[ShortForm(nameof(OnChange))]
public class Slider : Widget, IInitializeDrag, IDrag, IMove
{
    /// <summary>The part between the start of the track and the handle.</summary>
    public RectTransform? Fill;

    public RectTransform? Handle;

    public float Minimum;

    public float Maximum = 1;

    public bool WholeNumbers;

    [Authored]
    private float _value;

    public Operation? OnChange;

    public Slider() => GivesWay = false;

    public Listeners<float> Changed { get; } = new();

    public float Value
    {
        get => _value;
        set
        {
            // Rounds before clamping, so a limit that is not whole can still be reached: with
            // Maximum 2.5, 2.6 becomes 3 and then 2.5. Minimum must not exceed Maximum, as
            // Math.Clamp throws then.
            value = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, Minimum, Maximum);
            if (value == _value)
            {
                return;
            }

            _value = value;
            Show();
            OnChange?.Call(this, value);
            Changed.Invoke(value, this);
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnInitializeDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public bool OnMove(MoveEvent move)
    {
        if (move.Direction.X == 0 || !CanBeUsed)
        {
            return false;
        }

        // Steps by one or by a tenth of the range, turned round where the track begins on the
        // right. The move counts as used even at an end, where the value stays.
        Value += MathF.Sign(move.Direction.X) * (Rectangle.BeginsRight ? -1 : 1) * (WholeNumbers ? 1 : (Maximum - Minimum) / 10);
        return true;
    }

    public override void CheckContent(Action<string, string> report) => CheckOperation(OnChange, nameof(OnChange), report);

    protected internal override void OnEnable()
    {
        base.OnEnable();
        // Draws the stored value without the setter, so enabling tells no listener.
        Show();
    }

    private void Follow(PointerEvent pointer)
    {
        if (pointer.PointerId < PointerEvent.LeftMouse || !CanBeUsed)
        {
            return;
        }

        // The handle stays within the track, so its middle travels a little less than the whole length.
        var half = (Handle?.Size.X ?? 0) / 2;
        // On a track of 200 with a handle of 20, a pointer at 55 gives (55 - 10) / 180 = 0.25. The
        // lower limit of 1 avoids dividing by zero when the handle fills the track.
        var share = (Rectangle.DistanceFromStart(pointer.Position) - half) / MathF.Max(1, Rectangle.Size.X - (2 * half));
        Value = Minimum + (Math.Clamp(share, 0, 1) * (Maximum - Minimum));
    }

    private void Show()
    {
        var share = Maximum > Minimum ? (_value - Minimum) / (Maximum - Minimum) : 0;
        var half = (Handle?.Size.X ?? 0) / 2;
        var position = half + (share * (Rectangle.Size.X - (2 * half)));
        if (Handle is not null)
        {
            Handle.AnchorMin = Handle.AnchorMax = new Vector2(0, 0.5f);
            // Position is the handle's middle; adding the pivot's share of the width to its left
            // edge places it rightly for any pivot.
            Handle.AnchoredPosition = new Vector2(position - half + (Handle.Pivot.X * Handle.Size.X), Handle.AnchoredPosition.Y);
        }

        // The filling ends at the handle's middle but is never shorter than it is high.
        Fill?.Place(Vector2.Zero, Vector2.UnitY, Fill.OffsetMin, new Vector2(MathF.Max(position, Fill.OffsetMin.X + Fill.Size.Y), Fill.OffsetMax.Y));
    }
}
