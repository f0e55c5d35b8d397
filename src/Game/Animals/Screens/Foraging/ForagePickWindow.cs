/*
 * Lists the destinations whose areas are open to the user, each with a click that sends the horse
 * there. The minutes are worked out once in Setup and captured by the click, so the trip lasts as
 * long as the list said. ForageSelect then records the trip, takes the horse out of the world,
 * reports the start and closes the window.
 */
namespace Bramblemane.Game;

/// <summary>Lists where a horse can go foraging, and sends it there.</summary>
public sealed class ForagePickWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    [Authored]
    [Required]
    private Template _forageDestinationItem = null!;

    [Authored]
    [Required]
    private Transform _itemContainer = null!;

    /// <summary>Shown while the player knows none of the places.</summary>
    [Authored]
    [Required]
    private SceneObject _nowhereToGo = null!;

    [Authored]
    [Required]
    private LocalizationKey _minutesKey = null!;

    [Authored]
    [Required]
    private Dictionary<ItemRarityType, LocalizationKey> _rarities = [];

    private User User => _userManager.LocalUser;

    public void Setup(HorseEntry horse)
    {
        var isBestFriend = User.Horses.GetFriendshipLevelAndPercent(horse).Level == _animalFriendshipManager.MaxLevel;
        // Only the highest friendship level shortens a trip: a setting of 0.25 leaves a share of
        // 0.75, so 60 minutes become 45.
        var share = isBestFriend ? 1 - _animalFriendshipManager.HighestLevelLesserTimePercent : 1;
        foreach (var destination in _animalFriendshipManager.ForageDestinations.Where(place => User.Areas.IsOpen(place.SceneAsset)))
        {
            // Halves are rounded to the even number, so 0.75 of 30 minutes, 22.5, becomes 22.
            var minutes = (int)MathF.Round(share * destination.Minutes);
            _forageDestinationItem.Instantiate(_itemContainer).Require<ForageDestinationItem>().Setup(
                () => ForageSelect(horse, minutes, destination.Scene),
                destination.SceneAsset.HumanName,
                _minutesKey.Format(minutes),
                _rarities[destination.MaxRarity].Text);
        }

        // Any child of the container counts as a place, so it should hold nothing but the items
        // made above.
        _nowhereToGo.ActiveSelf = _itemContainer.Children.Count == 0;
    }

    public void Setup(CompanionEntry companion) => Log.OE(this, "Companion foraging is not setup yet");

    public override void Initialize() => CanCloseWithBackButton = true;

    public void ForageSelect(HorseEntry horse, int minutes, ForageSceneType scene)
    {
        // A further click after closing would otherwise start and report the trip a second time.
        if (HasClosed)
        {
            return;
        }

        User.Horses.GoOnForage(horse, minutes, scene);
        HorseFactoryManager.RemoveFromWorld(horse);
        // Looked up by the scene's number, which requires the destinations to be in the order of
        // the enum's values.
        var area = _animalFriendshipManager.ForageDestinations[(int)scene].SceneAsset;
        EventManager<Animal.ForagingEvent>.Invoke(new(area, Started: true, ReceivedRewards: false, 0));
        AnalyticsHelper.Event(AnalyticsConstants.Events.IdleQuest.IdleQuestStarted, (AnalyticsConstants.Keys.Location, scene.ToString()));
        Close();
    }
}
