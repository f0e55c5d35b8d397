namespace Bramblemane.Game;

/// <summary>Says what was bought: a thing, an animal, or a new colour for the same hair.</summary>
public sealed class StoreBuySuccessWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Required]
    [Authored]
    private Label _header = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    /// <summary>The names of the hair colours.</summary>
    [Required]
    [Authored]
    private TagLocalizationKeyAssetMap _tagLocalizationKeyAssetMap = null!;

    [Required]
    [Authored]
    private Words _default = null!;

    [Required]
    [Authored]
    private Words _pet = null!;

    [Required]
    [Authored]
    private Words _hairColor = null!;

    public void Setup(AssetDBEntryAsset item)
    {
        _itemView.Setup(item);
        if (FindNewHairColor(item) is { } colour)
        {
            Say(_hairColor, _tagLocalizationKeyAssetMap.GetKeyByTag(colour)?.Text ?? item.HumanName);
        }
        else
        {
            Say(item.Category == _databaseManager.Tags.GetTag(TagType.PET) ? _pet : _default, item.HumanName);
        }
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    private void Say(Words words, string name) => (_header.Text, _body.Text) = (words.Header.Text, words.Body.Format(name));

    /// <summary>Null unless the item is the hair that the player wears, in another colour.</summary>
    private Tag? FindNewHairColor(AssetDBEntryAsset item)
    {
        var worn = _userManager.LocalUser.Customization;
        var colour = item.GetChildTagOf(_databaseManager.Tags.GetTag(TagType.HAIR___HAIRCOLOR));
        return worn.GetHairStyle() is { } style && item.HasTag(style) && colour != worn.GetHairColor() ? colour : null;
    }

    /// <summary>What is said of one kind of purchase; the body has a place for its name.</summary>
    public sealed class Words
    {
        [Required]
        public LocalizationKey Header = null!;

        [Required]
        public LocalizationKey Body = null!;
    }
}
