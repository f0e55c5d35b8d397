namespace Bramblemane.Game;

/// <summary>The card of a horse.</summary>
public sealed class CollectionCardMount : CollectionCardBase
{
    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Authored]
    [Required]
    private HorseScreenshotterAsset _screenshotter = null!;

    /// <summary>Lists from which a horse is only chosen have none.</summary>
    [Authored]
    private ForagingControls? _foraging;

    /// <summary>Covers the card of a foal that is not born or has no name yet.</summary>
    [Authored]
    [Required]
    private SceneObject _expectedFoal = null!;

    protected override AssetDBEntryAsset BuySlotAsset => _befriendingManager.BuyMountCardAsset;

    public void SetupOccupied(HorseEntry horseEntry, Action onClicked, bool active)
    {
        var isExpected = _horseManager.GetDevelopmentState(horseEntry) < HorseManager.DevelopmentState.FoalClaimed;
        var portrait = isExpected ? null : _objectScreenshotterManager.GetCreateCachedBy(_screenshotter, horseEntry);
        SetupOccupied(AnimalSummary.Of(_horseManager.GenerateHorseDataInstance(horseEntry), User.Horses), portrait, onClicked, active && !isExpected);
        _expectedFoal.ActiveSelf = isExpected;
        _foraging?.Setup(horseEntry);
    }
}
