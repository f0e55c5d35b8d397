namespace Bramblemane.Game;

/// <summary>Icons and names of the store's categories. One entry serves all tags below its own, so narrower ones stand first.</summary>
public sealed class IAPCategoryInfoAssetMap : DataAsset
{
    public List<Entry> IconAssets = [];

    public Sprite? GetIcon(Tag tag) => Find(tag)?.Sprite;

    public LocalizationKey? GetLocalization(Tag tag) => Find(tag)?.Localization;

    protected override void Check(ContentCheck check)
    {
        foreach (var entry in IconAssets)
        {
            if (entry.Tag is { } tag && Find(tag) is { } first && first != entry)
            {
                check.Problem(nameof(IconAssets), $"{tag.Name} must stand before {first.Tag!.Name}, or it is never found");
            }
        }
    }

    private Entry? Find(Tag tag) => IconAssets.Find(entry => entry.Tag is { } known && tag.Is(known));

    public sealed class Entry
    {
        public Tag? Tag;

        public Sprite? Sprite;

        public LocalizationKey? Localization;
    }
}
