using static Bramblemane.Game.AnalyticsConstants;
using static Bramblemane.Game.AnalyticsConstants.Events.Ads;

namespace Bramblemane.Game;

/// <summary>Shows a rewarded advert on request and says whether it was watched to its end. An advert is a short notice from Jericho's cart.</summary>
public sealed class AdsManager : Component
{
    /// <summary>An advert is made ready when this window opens.</summary>
    [Authored]
    [Required]
    private WindowHandle _windowIAPStore = null!;

    [Authored]
    [Required]
    [Opens<AdvertWindow>]
    private WindowHandle _windowNotice = null!;

    [Authored]
    private LocalizationKey[] _notices = [];

    [Inject]
    private BackendManager _backendManager = null!;

    private LocalizationKey? _loaded;

    public delegate void OnRewardedComplete(bool success);

    public enum RewardedStatus
    {
        Undefined,
        Loading,
        Ready,
        FailedToLoad,
        NoAdsAvailable,
        Closed,
    }

    public RewardedStatus Status { get; private set; }

    public bool IsEnabled =>
        _backendManager.IsConnected && !_backendManager.HasDataKeySet(BackendManager.FeatureDisabledAds, checkTitleData: true, checkUserReadOnlyData: true);

    /// <summary>False before the login, when there are no adverts yet.</summary>
    public bool PreloadRewardedAd()
    {
        if (_backendManager.IsConnected)
        {
            _loaded ??= _notices.GetRandomElement();
            Status = _loaded is null ? RewardedStatus.NoAdsAvailable : RewardedStatus.Ready;
        }

        return _backendManager.IsConnected;
    }

    /// <summary>Answers once, however the advert ends; while one is shown, a second is refused.</summary>
    public void ShowRewardedAd(OnRewardedComplete onComplete, string eventRewardLocation, string eventRewardType, int eventRewardAmount)
    {
        var uiManager = Core.Require<UIManager>();
        if (uiManager.IsWindowOpen(_windowNotice) || !PreloadRewardedAd() || _loaded is not { } notice)
        {
            onComplete(false);
            return;
        }

        _loaded = null;
        Report(Started);
        var advert = uiManager.OpenWindow<AdvertWindow>(_windowNotice, window => window.Setup(notice.Text));
        advert.OnWindowClosed += _ =>
        {
            Status = RewardedStatus.Closed;
            if (advert.WasWatched)
            {
                Report(Viewed);
            }

            onComplete(advert.WasWatched);
        };

        void Report(string name) => AnalyticsHelper.Event(
            name,
            (Keys.AdType, Values.RewardedVideo),
            (Keys.Source, eventRewardLocation),
            (Keys.Reward, eventRewardType),
            (Keys.RewardAmount, eventRewardAmount));
    }

    protected override void OnEnable() => this.ListenWhileEnabled<UI.WindowChangedEvent>(OnWindowChanged);

    private void OnWindowChanged(UI.WindowChangedEvent changed)
    {
        if (changed.Type == UI.WindowChangedEvent.EventType.Opened && changed.Window == _windowIAPStore)
        {
            PreloadRewardedAd();
        }
    }
}
