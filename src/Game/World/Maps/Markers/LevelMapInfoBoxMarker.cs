namespace Bramblemane.Game;

/// <summary>A few words above a marker.</summary>
[OnRectangle]
public sealed class LevelMapInfoBoxMarker : Component
{
    [Authored]
    [Required]
    private Label _text = null!;

    public bool IsShowing => _text.SceneObject.ActiveSelf;

    /// <summary>No words hide it.</summary>
    public void Set(string text) => (_text.Text, _text.SceneObject.ActiveSelf) = (text, text.Length > 0);
}
