namespace Bramblemane.Game;

/// <summary>Ends a horse's trip when the player confirms, and hands over to what it brought.</summary>
public abstract class ForageReturnWindow : Window
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    private Label _headerText = null!;

    /// <summary>Has a place for the horse's name.</summary>
    [Authored]
    [Required]
    private LocalizationKey _headerKey = null!;

    [Authored]
    [Required]
    [Opens<ForageLootWindow>]
    private WindowHandle _rewardHandle = null!;

    private HorseEntry _horseEntry = null!;

    protected UIManager Windows => _uiManager;

    public void Setup(HorseEntry horse) => (_horseEntry, _headerText.Text) = (horse, _headerKey.Format(horse.Name));

    public void Setup(CompanionEntry companion) => Log.OE(this, "Companions not available for foraging yet.");

    public override void Initialize() => CanCloseWithBackButton = true;

    public void Confirm()
    {
        // A horse that is home already would count as one that went the whole way.
        var horses = _userManager.LocalUser.Horses;
        if (horses.MinutesUntilForageDone(_horseEntry) == 0)
        {
            return;
        }

        var (scene, level) = (horses.ForageScene(_horseEntry), horses.GetFriendshipLevelAndPercent(_horseEntry).Level);
        var done = horses.ReturnForagePercent(_horseEntry);
        if (Enum.IsDefined(scene))
        {
            AnalyticsHelper.Event(
                AnalyticsConstants.Events.IdleQuest.IdleQuestCollected,
                (AnalyticsConstants.Keys.Location, scene.ToString()),
                (AnalyticsConstants.Keys.PercentDone, done));
        }

        Windows.CloseAllWindows();
        ShowLoot(scene, done, level);
    }

    protected virtual void ShowLoot(ForageSceneType scene, float done, int friendshipLevel) =>
        Windows.OpenWindow<ForageLootWindow>(_rewardHandle, window => window.Setup(scene, done, friendshipLevel));
}
