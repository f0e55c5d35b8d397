/*
 * Previews and sells companions on top of the flow of VendorWindow. A purchase passes through
 * OnBought, which finds the new animal by its breed, opens the naming window and makes the animal
 * active once that closes. Close does the same activation for an owned breed that is worn but not
 * active.
 */
namespace Bramblemane.Game;

/// <summary>A vendor's animals, shown beside the rider. One that is bought gets a name and comes along.</summary>
public sealed class StoreWindowPets : VendorWindow
{
    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private CompanionFactoryManager _companionFactoryManager = null!;

    [Required]
    [Authored]
    private Tag _petTag = null!;

    [Required]
    [Authored]
    [Opens<NamingWindow>]
    private WindowHandle _namingWindow = null!;

    private CompanionManager Companions => _companionManager;

    public override void Close()
    {
        // The pet worn and the active companion are kept apart, so they can differ here; the first
        // owned animal of the worn breed then becomes active.
        if (User.Customization.GetCustomization(_petTag) is { } worn
            && Companions.GetBreedBy(worn) is { } breed
            && !IsActive(breed)
            && Companions.TryFetchAllOfBreed(breed, out var owned))
        {
            TakeAlong(owned[0]);
        }

        base.Close();
    }

    /// <summary>
    /// An item sold singly is also refused while it is worn.
    /// </summary>
    protected override bool CanBuyItem(VendorOffer offer) =>
        offer.CanBuyMultiple || (offer.CanBuy && !User.Customization.HaveCustomizationApplied(offer.Item));

    protected override void ShowCategory(Tag category)
    {
        Preview.RestoreCustomization();
        // First throws on an empty category, so this needs at least one item.
        if (ItemsOf(category).First().GetComponent<AssetDBCustomizationComponent>() is null)
        {
            Preview.ShowItem(null);
        }
        else
        {
            Preview.ShowPlayer();
        }
    }

    protected override void TryOn(AssetDBEntryAsset item, Tag category)
    {
        if (item.GetComponent<AssetDBCustomizationComponent>() is null)
        {
            Preview.ShowItem(item);
            return;
        }

        Preview.ShowPlayer();
        Preview.Player.SetItemWithReactionAnimation(item);
    }

    protected override void OnBought(AssetDBEntryAsset item, Tag category)
    {
        if (Companions.GetBreedBy(item) is not { } breed || !Companions.TryFetchAllOfBreed(breed, out var owned))
        {
            return;
        }

        // Takes the last entry as the one just bought, which rests on new animals being added at
        // the end.
        var pet = owned[^1];
        var naming = UIManager.OpenWindow<NamingWindow>(_namingWindow);
        naming.OnWindowClosed += _ =>
        {
            User.Companions.SetName(pet, naming.FullNameWithoutSpace);
            TakeAlong(pet);
        };
    }

    private bool IsActive(CompanionBreed breed) => User.Companions.Active?.CompanionModel.BreedId == breed.Id;

    private void TakeAlong(CompanionEntry pet)
    {
        // The spawn call takes no animal, so the active one has to be set first.
        Companions.SetActive(pet);
        _companionFactoryManager.SpawnActiveCompanion();
    }
}
