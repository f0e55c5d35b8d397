/*
 * Turns the pointer's place along the parent's width into a whole number, and moves its own
 * anchors to show it. Dragging goes through Follow and code through Value, but both end in
 * PlaceHandle, which raises OnValueChanged even if the number is the same.
 */
namespace Bramblemane.Game;

/// <summary>Chooses a whole number by dragging the handle it stands on along the parent's width.</summary>
[OnRectangle]
public sealed class UISlider : Component, IInitializeDrag, IBeginDrag, IDrag, IEndDrag
{
    [Authored]
    private int _value;

    public event Action<int>? OnValueChanged;

    [Authored]
    public int MinValue { get; set; }

    [Authored]
    public int MaxValue { get; set; } = 1;

    /// <summary>Whether the handle rests only where whole numbers are.</summary>
    [Authored]
    public bool UseSteps { get; set; } = true;

    public int Value
    {
        get => _value;
        set
        {
            // The inner Max keeps the clamp from throwing when MaxValue lies below MinValue.
            _value = Math.Clamp(value, MinValue, Math.Max(MinValue, MaxValue));
            PlaceHandle(ShareOfValue);
        }
    }

    private float ShareOfValue => MaxValue > MinValue ? (float)(_value - MinValue) / (MaxValue - MinValue) : 0;

    public void OnInitializeDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnBeginDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnEndDrag(PointerEvent pointer)
    {
    }

    protected override void OnDestroy() => OnValueChanged = null;

    private void Follow(PointerEvent pointer)
    {
        var track = (RectTransform)Transform.Parent!;
        var share = Math.Clamp(track.DistanceFromStart(pointer.Position) / track.Size.X, 0, 1);
        // Rounds down: from 0 to 4, a share of 0.6 gives 2, and 4 is reached only at the far end.
        // With steps the handle then rests at 0.5.
        _value = MinValue + (int)MathF.Floor(Math.Max(0, MaxValue - MinValue) * share);
        PlaceHandle(UseSteps ? ShareOfValue : share);
    }

    private void PlaceHandle(float share)
    {
        var handle = (RectTransform)Transform;
        handle.AnchorMin = handle.AnchorMax = new Vector2(share, 0.5f);
        OnValueChanged?.Invoke(_value);
    }
}
