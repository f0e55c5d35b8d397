/*
 * Prepares a companion's entry for the base card: the data generated from it supplies the breed
 * for the portrait and, with the user's companions, the summary.
 */
namespace Bramblemane.Game;

/// <summary>The card of a companion.</summary>
public sealed class CollectionCardCompanion : CollectionCardBase
{
    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Authored]
    [Required]
    private CompanionScreenshotterAsset _screenshotter = null!;

    protected override AssetDBEntryAsset BuySlotAsset => _befriendingManager.BuyCompanionCardAsset;

    public void SetupOccupied(CompanionEntry companionEntry, Action onClicked, bool active)
    {
        var companion = _companionManager.GenerateDataInstance(companionEntry);
        // Asked for by breed, whereas a horse's card asks by the horse's own entry, so companions
        // of one breed request the same picture.
        var portrait = _objectScreenshotterManager.GetCreateCachedBy(_screenshotter, companion.Breed);
        SetupOccupied(AnimalSummary.Of(companion, User.Companions), portrait, onClicked, active);
    }
}
