namespace Bramblemane.Game;

/// <summary>A map whose entries are offered by their icons in a menu, which tells a choice by its icon.</summary>
public abstract class IconAssetMap<TType, TEntry> : AssetMapAsset<TType, TEntry>
    where TType : struct, Enum
    where TEntry : IconAssetEntry
{
    public Sprite[] GetIcons() => [.. Objects.Select(entry => entry.Sprite)];

    public TEntry? GetByIcon(Sprite icon) => Objects.FirstOrDefault(entry => entry.Sprite == icon);

    protected override void Check(ContentCheck check)
    {
        base.Check(check);
        check.Require(GetIcons().Distinct().Count() == Entries.Count, nameof(Entries), "must each have an icon of their own");
    }
}

/// <summary>Something that is chosen by its icon.</summary>
public class IconAssetEntry
{
    [Required]
    public Sprite Sprite = null!;

    public GenericEvent? OnStartEvent;
}
