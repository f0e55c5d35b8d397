namespace Bramblemane.Game;

/// <summary>Closes a window by a tap beside it.</summary>
[OnRectangle]
public sealed class CloseOnTap : Component, IPointerClick
{
    /// <summary>The backdrop; what lies on it does not count.</summary>
    [Required]
    public SceneObject Overlay = null!;

    private Window? _window;

    [Authored]
    public bool IsEnabled { get; set; } = true;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (IsEnabled && pointer.RawPressed is { } pressed && pressed == Overlay)
        {
            _window.OrNone()?.Close();
        }
    }

    protected override void OnWake() => _window = Get<Window>();
}
