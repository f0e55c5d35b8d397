/*
 * Setup draws the loot of a trip that is over, adds it to the user's items and currency, and
 * enters the same things in the reward sequence, which presents them. The sequence also receives a
 * check for the finished fade-in, the fade of the banner, and Close as its last argument.
 */
namespace Bramblemane.Game;

/// <summary>Presents what a horse has brought home. It is the player's before the box is opened, so that leaving loses nothing.</summary>
public sealed class ForageLootWindow : Window
{
    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Sibling]
    private UIItemRewardSequence _rewardSequence = null!;

    [Sibling]
    private CanvasGroup _windowsCanvasGroup = null!;

    [Authored]
    [Required]
    private CanvasGroup _bannerGroup = null!;

    [Authored]
    [Required]
    private Tag _excludeTagForSpawnAreaItems = null!;

    [Authored]
    private float _windowFadeInTime = 0.4f;

    [Authored]
    private float _popoutTime = 0.35f;

    /// <summary>
    /// Turns true when the window's fade-in completes; the reward sequence reads it through the
    /// callback passed in Setup.
    /// </summary>
    private bool _fadeInFinished;

    private User User => _userManager.LocalUser;

    public void Setup(ForageSceneType scene, float forageDonePercent, int friendshipLevel)
    {
        // The scene's number is used as an index, so the destinations have to stand in the order
        // of the enum's values. A number beyond the list closes the window before anything is
        // drawn or reported.
        if (_animalFriendshipManager.ForageDestinations.ElementAtOrDefault((int)scene) is not { } destination)
        {
            Close();
            return;
        }

        var table = ForageLoot.TableOf(destination, User.Harmonies.Level(_iapManager.Settings.Harmony), _excludeTagForSpawnAreaItems);
        var hasRewards = forageDonePercent >= ForageLoot.LeastShareOfTrip;
        EventManager<Animal.ForagingEvent>.Invoke(new(destination.SceneAsset, Started: false, hasRewards, forageDonePercent));
        Give(ForageLoot.Draw(table, forageDonePercent, friendshipLevel));

        _windowsCanvasGroup.Alpha = 0;
        _windowsCanvasGroup.FadeTo(1, _windowFadeInTime).OnComplete(() => _fadeInFinished = true);
        _rewardSequence.Setup(() => _fadeInFinished, _bannerGroup.FadeTo(0, _popoutTime), Close);
    }

    /// <summary>
    /// Going back counts as a tap on the sequence instead of closing the window directly.
    /// </summary>
    public override void Initialize() => CanCloseWithBackButtonAction = _rewardSequence.OnTap;

    private void Give(ForageLoot loot)
    {
        foreach (var (item, count) in loot.Items)
        {
            User.Items.AddItem(item, count);
            _rewardSequence.CreateItem(_objectScreenshotterManager.GetSprite(item), count);
        }

        // A trip of 0.9 or less brings no coins, and then no empty currency entry is shown.
        if (loot.Coins > 0)
        {
            User.Currency.AddSoft(loot.Coins);
            _rewardSequence.CreateCurrencyItem(isHardCurrency: false, loot.Coins);
        }
    }
}
