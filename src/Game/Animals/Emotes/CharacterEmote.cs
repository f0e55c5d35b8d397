/*
 * Every Show creates a new bubble under the emitter, so quick calls can overlap; EmojiEmitter
 * destroys each when its clip ends. A type without an entry in the map shows nothing.
 */
namespace Bramblemane.Game;

/// <summary>Shows emojis in a bubble over a character.</summary>
public class CharacterEmote : Component
{
    /// <summary>Where the bubbles appear.</summary>
    [Authored]
    [Required]
    private Transform _emitter = null!;

    [Authored]
    [Required]
    private Template _templateEmitter = null!;

    [Authored]
    [Required]
    protected EmojiAssetMap EmoteMap { get; private set; } = null!;

    public void Show(EmojiType type)
    {
        if (EmoteMap.GetByType(type) is { } entry)
        {
            Show(entry.Sprite);
        }
    }

    public void Show(Sprite sprite) => _templateEmitter.Instantiate(_emitter).Require<EmojiEmitter>().SetSprite(sprite);
}
