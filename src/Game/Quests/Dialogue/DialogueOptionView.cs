/*
 * Keeps one answer's callback beside its label and icon; DialogueView calls Setup once per answer,
 * and its own OnClick calls this one when a tap elsewhere chooses the only answer.
 */
namespace Bramblemane.Game;

/// <summary>The button of one answer.</summary>
[OnRectangle]
public sealed class DialogueOptionView : Component
{
    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private Image _icon = null!;

    public Action? OnSelect { get; private set; }

    public void Setup(string text, Action onSelect, Sprite? icon)
    {
        _text.Text = text;
        OnSelect = onSelect;
        _icon.Sprite = icon;
        _icon.SceneObject.ActiveSelf = icon is not null;
    }

    public void OnClick() => OnSelect?.Invoke();
}
