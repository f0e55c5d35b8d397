using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Game;

/// <summary>
/// An item: anything the player can own, wear, eat, place or find. What it can do is said by its components.
/// </summary>
public sealed class AssetDBEntryAsset : IdentifiedAsset
{
    private ObjectScreenshotterAsset? _shapeScreenshot;

    [Required]
    public LocalizationKey? LocalizedName;

    [Required]
    public LocalizationKey? LocalizedDescription;

    public Tag[] Tags = [];

    /// <summary>Its place in bag and shops, and for clothes the part of the body, unless a component says otherwise.</summary>
    public Tag? Category;

    public ItemRarityType Rarity = ItemRarityType.Common;

    /// <summary>Before this date the item does not exist for the player.</summary>
    public DateTime ReleaseDate;

    /// <summary>How its picture is taken, for items without a drawn one.</summary>
    public BaseScreenshotterAsset? Screenshot;

    public AssetDBEntryComponent[] Components = [];

    [Authored]
    private WeakTemplate? _templateWorld;

    [Authored]
    private WeakTemplate? _worldSpawnTemplateOverride;

    [Authored]
    private WeakTemplate? _worldSpawnParticleSystem;

    [Authored]
    private WeakSprite? _spriteUI;

    public Template? TemplateWorld => _templateWorld?.Template;

    /// <summary>What lies in the world to be found; most items lie there as they are.</summary>
    public Template? WorldSpawnTemplate => _worldSpawnTemplateOverride?.Template ?? TemplateWorld;

    public Template? WorldSpawnParticleSystem => _worldSpawnParticleSystem?.Template;

    public Sprite? SpriteUI => _spriteUI?.Sprite;

    /// <summary>How its picture is taken. Without a description or a drawn picture, a recipe shows what it makes and any other item its shape.</summary>
    public BaseScreenshotterAsset? PictureDescription =>
        Screenshot
        ?? GetComponent<AssetDBRecipeComponent>()?.Result?.PictureDescription
        ?? (SpriteUI is null && TemplateWorld is not null ? _shapeScreenshot ??= ObjectScreenshotterAsset.Of(TemplateWorld) : null);

    public string HumanName => LocalizedName?.Text ?? "";

    public string HumanDescription => LocalizedDescription?.Text ?? "";

    public long ReleaseDateTicks => ReleaseDate.Ticks;

    /// <summary>The first component that is a <typeparamref name="T"/>, or null.</summary>
    public T? GetComponent<T>()
        where T : AssetDBEntryComponent
    {
        foreach (var component in Components)
        {
            if (component is T match)
            {
                return match;
            }
        }

        return null;
    }

    public bool TryGetComponent<T>([NotNullWhen(true)] out T? component)
        where T : AssetDBEntryComponent => (component = GetComponent<T>()) is not null;

    /// <summary>True when one of its tags is <paramref name="tag"/> or, unless forbidden, stands below it.</summary>
    public bool HasTag(Tag tag, bool searchParentTag = true) =>
        searchParentTag ? HasTag(tag, out _) : Tags.Contains(tag);

    public bool HasTag(Tag tag, [NotNullWhen(true)] out Tag? matchingTag) => (matchingTag = GetChildTagOf(tag)) is not null;

    public bool HasTags(IEnumerable<Tag> tags) => tags.All(tag => HasTag(tag));

    public bool HasEitherTag(IEnumerable<Tag> tags) => tags.Any(tag => HasTag(tag));

    /// <summary>The item's own tag at or below <paramref name="tag"/>: its slot among the clothes.</summary>
    public Tag? GetChildTagOf(Tag tag) => Tags.FirstOrDefault(own => own.Is(tag));

    protected override void Check(ContentCheck check)
    {
        check.Require(Tags.Length > 0, nameof(Tags), "must name at least one tag");
        check.Require(Tags.All(tag => tag is not null), nameof(Tags), "Invalid tag in Tags list");
        check.Require(Category is not null, nameof(Category), "Category is missing");
        check.Require(GetComponent<AssetDBShoppingComponent>()?.OverrideCategories.All(shelf => HasTag(shelf)) != false, nameof(Tags), "must name the shelves of its shops");
        if (ReleaseDate <= Clock.LocalNow)
        {
            return;
        }

        // Other entries that name an unreleased item would hand it out before its date.
        foreach (var asset in Assets.All.Where(asset => asset != this && asset is not LocalizationAsset && asset.Source.Mentions(Name)))
        {
            check.Problem(nameof(ReleaseDate), $"{asset} refers to it, but it is not released yet");
        }
    }

    protected override void OnLoaded()
    {
        foreach (var component in Components)
        {
            component.Owner = this;
        }
    }
}
