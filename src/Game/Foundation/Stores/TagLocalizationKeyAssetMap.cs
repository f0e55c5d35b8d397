namespace Bramblemane.Game;

/// <summary>What tags are called in front of the player.</summary>
public sealed class TagLocalizationKeyAssetMap : DataAsset
{
    public List<TagLocalizationKeyEntry> TagLocalizationKeyEntries = [];

    /// <summary>Only the very tag counts, not those above it.</summary>
    public LocalizationKey? GetKeyByTag(Tag tag) => TagLocalizationKeyEntries.Find(entry => entry.Tag == tag)?.Key;

    public sealed class TagLocalizationKeyEntry
    {
        [Required]
        public Tag? Tag;

        [Required]
        public LocalizationKey? Key;
    }
}
