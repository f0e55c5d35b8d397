/*
 * Numbers tags by their place in the database, so casting between index and enumeration value
 * converts either way.
 */
namespace Bramblemane.Game;

/// <summary>All tags; the place of a tag is its <see cref="TagType"/>.</summary>
public sealed class TagDBAsset : AssetCollectionAsset<Tag>
{
    public IReadOnlyList<Tag> Tags => DB;

    public Tag GetTag(TagType type) => DB[(int)type];

    /// <summary>
    /// A tag outside the database gives -1, which GetTag cannot take.
    /// </summary>
    public TagType GetEnum(Tag tag) => (TagType)Array.IndexOf(DB, tag);

    protected override string PreprocessEnumName(Tag entry)
    {
        // Hat under Clothes becomes CLOTHES___HAT.
        var name = EnumFriendlyName(entry.Name.ToUpperInvariant().Replace(" ", "", StringComparison.Ordinal));
        return entry.Parent is null ? name : $"{PreprocessEnumName(entry.Parent)}___{name}";
    }

    protected override void Check(ContentCheck check) => CheckEnum<TagType>(check);
}
