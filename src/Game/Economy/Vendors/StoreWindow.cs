namespace Bramblemane.Game;

/// <summary>A vendor's goods, tried on by the rider or the horse. What is bought is put on at once.</summary>
public sealed class StoreWindow : VendorWindow
{
    private readonly Injected<GameLevel> _gameLevel = new();

    [Inject]
    private DatabaseManager _databaseManager = null!;

    /// <summary>Shows only what the player's horse has a place for.</summary>
    [Authored]
    private StoreAsset? _accessoriesStore;

    /// <summary>The hair that was tried on last. Of the two hair tabs, one changes its style and the other its colour.</summary>
    private AssetDBEntryAsset? _triedHair;

    private Tag Hair => _databaseManager.Tags.GetTag(TagType.HAIR);

    private Tag HairStyle => _databaseManager.Tags.GetTag(TagType.HAIR___HAIRSTYLE);

    private Tag HairColor => _databaseManager.Tags.GetTag(TagType.HAIR___HAIRCOLOR);

    protected override IEnumerable<AssetDBEntryAsset> ItemsOf(Tag category)
    {
        if (category == Hair || category == HairColor)
        {
            var kept = GetHairTag(category == Hair ? HairColor : HairStyle);
            return Items.Where(item => kept is not null && item.HasTag(kept));
        }

        var items = base.ItemsOf(category);
        return Store == _accessoriesStore && Preview.Horse is not null ? items.Where(item => FindHorseSlot(item) is not null) : items;
    }

    protected override void ShowCategory(Tag category)
    {
        Preview.RestoreCustomization();
        if (category.Is(Hair) && _triedHair is not null)
        {
            Preview.Player.SetItem(_triedHair, ignoreLinkedItems: false);
        }

        var first = ItemsOf(category).FirstOrDefault();
        if (first?.GetComponent<AssetDBCustomizationComponent>() is not null)
        {
            Preview.ShowPlayer();
        }
        else if (first is not null && FindHorseSlot(first) is not null)
        {
            Preview.ShowHorse();
        }
        else
        {
            Preview.ShowItem(null);
        }
    }

    protected override void TryOn(AssetDBEntryAsset item, Tag category)
    {
        if (item.GetComponent<AssetDBCustomizationComponent>() is not null)
        {
            _triedHair = category.Is(Hair) ? item : _triedHair;
            Preview.ShowPlayer();
            Preview.Player.SetItemWithReactionAnimation(item);
        }
        else if (FindHorseSlot(item) is { } slot)
        {
            Preview.ShowHorse();
            Preview.Horse!.SetItem(item, slot);
        }
        else
        {
            Preview.ShowItem(item);
        }
    }

    protected override void OnBought(AssetDBEntryAsset item, Tag category)
    {
        var level = _gameLevel.Get;
        if (item.GetComponent<AssetDBCustomizationComponent>() is not null)
        {
            User.Customization.SetCustomization(item, Preview.Player, level?.Player.OrNone()?.Customization);
        }
        else if (FindHorseSlot(item) is { } slot)
        {
            var inWorld = level?.ActiveHorse.OrNone();
            User.HorseCustomization.SetCustomization(item, slot, User.Horses.Active!, inWorld?.SceneObject, inWorld?.Get<HorseCustomization>(), Preview.Horse);
        }
    }

    /// <summary>The style or colour of the hair tried on or worn; when the store has none like that, its first.</summary>
    private Tag? GetHairTag(Tag kind)
    {
        var current = (_triedHair ?? User.Customization.GetCustomization(Hair))?.GetChildTagOf(kind);
        var sold = Items.Select(item => item.GetChildTagOf(kind)).OfType<Tag>().ToArray();
        return sold.Contains(current) ? current : sold.FirstOrDefault();
    }

    /// <summary>Where the item goes on the player's horse; null without a horse, or without such a place on it.</summary>
    private Tag? FindHorseSlot(AssetDBEntryAsset item) => item.GetComponent<AssetDBHorseCustomizationComponent>()?.SlotCategories
        .FirstOrDefault(slot => Preview.Horse?.GetAvailableSlotPositions().ContainsKey(slot) == true);
}
