/*
 * Looks up the sprite of a quest type in the authored map and switches the image off when there is
 * none.
 */
namespace Bramblemane.Game;

/// <summary>Shows what kind of quest something belongs to.</summary>
[OnRectangle]
public sealed class QuestItemIndicator : Component
{
    [Required]
    [Authored]
    private QuestTypeSpriteAssetMap _questTypeSpriteAssetMap = null!;

    [Required]
    [Authored]
    private Image _questSpriteImage = null!;

    private QuestType _current;

    public void SetState(QuestType questType)
    {
        var sprite = questType == default ? null : _questTypeSpriteAssetMap.GetByType(questType);
        // A type without a sprite is kept as default, so GetCurrentState tells what is shown.
        _current = sprite is null ? default : questType;
        _questSpriteImage.Sprite = sprite;
        _questSpriteImage.Enabled = sprite is not null;
    }

    public QuestType GetCurrentState() => _current;
}
