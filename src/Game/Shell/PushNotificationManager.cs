using Channel = Bramblemane.Game.LocalNotificationSettings.Channel;

namespace Bramblemane.Game;

/// <summary>
/// Writes letters to the player for days on which the game may not run. They wait in the letterbox of the main menu; each
/// kind can be switched off, and is held back until it is switched on again.
/// </summary>
public sealed class PushNotificationManager : Component, IInjectable
{
    private const int FreeGemsHour = 16;

    [Required]
    [Authored]
    private LocalNotificationSettings? _localNotificationSettings;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    private Letterbox _letterbox = null!;
    private Channel? _startupState;
    private bool _isPlaying;

    /// <summary>Raised when letters have arrived or been read.</summary>
    public event Action? Changed;

    public IReadOnlyList<LocalNotification> Arrived => _letterbox.Arrived;

    public int UnreadCount => _letterbox.UnreadCount;

    public IReadOnlyList<Channel> GetAllChannels => Settings.Channels;

    public bool HasInitializedLocalPushNotifications => Settings.IsLocalEnabled;

    private LocalNotificationSettings Settings => _localNotificationSettings!;

    public void OnBindComplete()
    {
        _letterbox = new Letterbox();
        this.Listen<IAP.ClaimedDailyCurrency>(OnClaimedDailyCurrency);
    }

    /// <summary>Part of every start: what the player was to be told while away counts anew from now.</summary>
    public void SetupNotifications()
    {
        Deliver();
        _isPlaying = true;
        Setup7DayReminder();
        SetupDailyCurrencyNotification();
    }

    /// <summary>Takes the place of the channel's letter with that id; one without an id above 0 gets a new one.</summary>
    public LocalNotification? ScheduleNotification(Channel channel, int id, string title, string text, DateTime fireTime)
    {
        if (!Settings.IsLocalEnabled)
        {
            return null;
        }

        var letter = new LocalNotification(channel.ChannelId, id > 0 ? id : Chance.Source.Next(1, int.MaxValue), title, text, fireTime);
        _letterbox.Schedule(letter);
        return letter;
    }

    public void CancelNotification(Channel channel, int id) => _letterbox.Cancel(channel.ChannelId, id);

    public bool IsChannelEnabled(Channel channel) => _storageParametersManager.GetValueOrDefault(channel.Enabled!);

    public void SetChannelActive(Channel channel, bool isActive) => _storageParametersManager.SetValue(channel.Enabled!, isActive);

    public Channel? GetChannel(StorageParameterBool enabled) => Settings.GetChannel(enabled);

    /// <summary>The kind of the last letter that came while the player was away; the default kind when none did.</summary>
    public Channel GetStartupState() => _startupState ?? Settings.GetDefaultChannel;

    public void ResetStartupState() => _startupState = null;

    public void MarkRead()
    {
        _letterbox.MarkRead();
        Changed?.Invoke();
    }

    protected override void OnStep()
    {
        if (Clock.Step % Clock.StepsPerSecond == 0 && _userManager.LocalUser.IsLoaded)
        {
            Deliver();
        }
    }

    private void Deliver()
    {
        if (!_letterbox.Deliver(Clock.LocalNow, letter => Settings.GetChannel(letter.ChannelId) is { } channel && IsChannelEnabled(channel)))
        {
            return;
        }

        // One that arrives while the game still starts has brought the player back as well.
        if (!_isPlaying)
        {
            _startupState = Settings.GetChannel(Arrived[0].ChannelId);
        }

        Changed?.Invoke();
    }

    private void Setup7DayReminder()
    {
        var text = Settings.ComeBackTexts[Chance.Source.Next(Settings.ComeBackTexts.Length)];
        var day = Clock.LocalNow.Date.AddDays(Settings.ComeBackMessageInDays);
        Replace(Settings.ChannelReminder, Settings.ComeBackTitle!, text, day.AddHours(Settings.ComeBackMessageAtHour));
    }

    /// <summary>Never for a time that has passed: it would arrive while the player plays.</summary>
    private void SetupDailyCurrencyNotification()
    {
        var time = Clock.LocalNow.Date.AddHours(FreeGemsHour);
        if (!_iapManager.CanCollectDailyCurrency || time <= Clock.LocalNow)
        {
            time = time.AddDays(1);
        }

        Replace(Settings.ChannelFreeGems, Settings.FreeGemsTitle!, Settings.FreeGemsText!, time);
    }

    /// <summary>By keys: a letter is read in the language of the day on which it is opened.</summary>
    private void Replace(StorageParameterBool? enabled, LocalizationKey title, LocalizationKey text, DateTime time)
    {
        if (Settings.GetChannel(enabled) is { } channel)
        {
            ScheduleNotification(channel, channel.ChannelId, title.Key.ToString(), text.Key.ToString(), time);
        }
    }

    private void OnClaimedDailyCurrency(IAP.ClaimedDailyCurrency claimed)
    {
        if (claimed.OneTimeCurrency || Settings.GetChannel(Settings.ChannelFreeGems) is not { } channel)
        {
            return;
        }

        if (IsChannelEnabled(channel))
        {
            SetupDailyCurrencyNotification();
            return;
        }

        if (Core.Get<SequenceManager>() is { } sequence && Core.Get<UIManager>() is { } uiManager)
        {
            sequence.Enqueue(SequenceOrderType.IAP_Offer_Window, step => AskToAllow(channel, uiManager, () => sequence.Finish(step)));
        }
    }

    private void AskToAllow(Channel channel, UIManager uiManager, Action onClosed)
    {
        if (uiManager.OpenWindow<NotificationAllowWindow>(Settings.WindowAskFreeGems!) is not { } window)
        {
            onClosed();
            return;
        }

        window.OnWindowClosed += _ =>
        {
            onClosed();
            if (window.DidAllow)
            {
                SetChannelActive(channel, isActive: true);
                SetupDailyCurrencyNotification();
            }
        };
    }
}
