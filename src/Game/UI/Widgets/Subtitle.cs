namespace Bramblemane.Game;

/// <summary>Words over the world. They are gone while anything covers it, since a long line would look out beside a small window.</summary>
[OnRectangle]
public sealed class Subtitle : Component
{
    [Sibling]
    private Canvas _canvas = null!;

    [Inject]
    private UIManager _uiManager = null!;

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<UI.ScreenFreeEvent>(OnScreenFree);
        _canvas.Enabled = _uiManager.IsScreenFree;
    }

    private void OnScreenFree(UI.ScreenFreeEvent changed) => _canvas.Enabled = changed.IsFree;
}
