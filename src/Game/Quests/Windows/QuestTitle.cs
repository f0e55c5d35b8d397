namespace Bramblemane.Game;

/// <summary>The name of a quest beside the picture of its kind; empty without a quest.</summary>
[OnRectangle]
public sealed class QuestTitle : Component
{
    [Authored]
    [Required]
    private Label _text = null!;

    [Authored]
    [Required]
    private Image _icon = null!;

    [Authored]
    [Required]
    private QuestTypeSpriteAssetMap _icons = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    public void Show(Quest2Asset? quest)
    {
        _text.Text = quest is null ? "" : _dialogueManager.FilterReplaceKeys(quest.Title);
        _icon.Sprite = quest is null ? null : _icons.GetByType(quest.Type);
        _icon.Enabled = quest is not null;
    }
}
