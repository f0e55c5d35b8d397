namespace Bramblemane.Game;

/// <summary>The picture of every emoji.</summary>
public sealed class EmojiAssetMap : IconAssetMap<EmojiType, EmojiAssetMap.EmojiAssetEntry>
{
    public sealed class EmojiAssetEntry : IconAssetEntry;
}
