/*
 * Keeps the button in step with the running happening and, along the way, writes the community's
 * points and the player's token total to the stored parameters. Refresh does the full redraw and
 * runs on Show, on a new day and, through ShowAgain, when a happening starts or ends or a watched
 * parameter changes. OnStep keeps only the remaining time current, and OnCurrencyChanged handles
 * tokens without a full redraw.
 */
namespace Bramblemane.Game;

/// <summary>The button of the running happening: its time left, its tokens, and how many rewards wait. It also counts the community's points.</summary>
public sealed class HUDHappeningButton : HUDConditionalComponent
{
    /// <summary>The button waits for it.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _iapEnabledBool = null!;

    /// <summary>Set once today's chance share of the points has been drawn.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _randomizedDailyPointsBool = null!;

    [Authored]
    [Required]
    private Label _timeLeftText = null!;

    [Authored]
    [Required]
    private Label _unlockedRewardPip = null!;

    [Authored]
    [Required]
    private Image _eventIcon = null!;

    [Authored]
    [Required]
    private SceneObject _eventToken = null!;

    [Authored]
    [Required]
    private Image _eventTokenIcon = null!;

    [Authored]
    [Required]
    private Label _eventTokenText = null!;

    [Sibling]
    private UIParticleAnimation _particleAnimation = null!;

    [Inject]
    private HappeningBoard _happeningBoard = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>
    /// The whole minutes last written to the label; -1 marks the text as stale, so that OnStep
    /// writes it again, as after a change of language.
    /// </summary>
    private long _minutesLeft = -1;

    public override bool ConditionsFulfilled => Happening is not null && _storageParametersManager.GetValueOrDefault(_iapEnabledBool);

    private HappeningAsset? Happening => _userManager.LocalUser is { IsLoaded: true } ? _happeningManager.ActiveHappening : null;

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        Refresh();
    }

    public void OnClick() => _happeningBoard.Open();

    protected override void OnWake()
    {
        this.Listen<Localization.ChangedEvent>(_ => _minutesLeft = -1);
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<Time.NewDayEvent>(_ => Refresh());
        this.ListenWhileEnabled<Player.CurrencyChangedEvent>(OnCurrencyChanged);
        this.ListenWhileEnabled<Happening.HappeningStarted>(_ => ShowAgain());
        this.ListenWhileEnabled<Happening.HappeningEnded>(_ => ShowAgain());
        this.ListenWhileEnabled<StorageParameters.ChangedEvent>(OnParameterChanged);
    }

    protected override void OnStep()
    {
        // The text is built only when the whole minute changes: 90.9 and 90.2 minutes both give
        // 90, so the second leaves the label alone.
        if (Visible && Happening is not null && (long)_happeningManager.TimeLeftActiveHappening().TotalMinutes is var minutes && minutes != _minutesLeft)
        {
            (_minutesLeft, _timeLeftText.Text) = (minutes, _happeningManager.TimeLeftActiveHappeningAsString());
        }
    }

    private void ShowAgain()
    {
        if (HUD is { IsVisible: true })
        {
            Show();
        }
    }

    /// <summary>A graph allows the button, and another begins a new round by clearing the claims last.</summary>
    private void OnParameterChanged(StorageParameters.ChangedEvent changed)
    {
        // Refresh itself writes the daily flag and the points; neither is tested here, so those
        // writes do not lead back to Refresh this way.
        if (changed.StorageParameter == _iapEnabledBool || changed.StorageParameter == Happening?.CommunityQuest?.ClaimedRewardsParam)
        {
            ShowAgain();
        }
    }

    private void Refresh()
    {
        var quest = Happening?.CommunityQuest;
        _eventIcon.Sprite = Happening?.SpriteForHud;
        _eventToken.ActiveSelf = _happeningManager.EventToken is not null;
        if (_happeningManager.EventToken is { } token)
        {
            _eventTokenIcon.ShowPictureOf(token);
            _eventTokenText.Text = $"{_userManager.LocalUser.Currency.Event}";
        }

        if (quest is not null)
        {
            // Has to precede the pip, since the count of available rewards depends on the points
            // stored here.
            UpdateCommunityPoints(quest);
        }

        _unlockedRewardPip.ShowText(quest is { AvailableRewards: > 0 } ? $"{quest.AvailableRewards}" : "");
    }

    /// <summary>They follow from the date, with a little chance so that they do not look it, and never fall.</summary>
    private void UpdateCommunityPoints(CommunityQuest quest)
    {
        // Whole days only: at 98973 a day, 2 days and 5 hours give 197946, and the first day gives
        // 0.
        var points = _happeningManager.TimeSinceStartActiveHappening().Days * quest.AutoAccumulatedPointsPerDay;
        if (!_storageParametersManager.GetValueOrDefault(_randomizedDailyPointsBool))
        {
            _storageParametersManager.SetValue(_randomizedDailyPointsBool, true);
            // Next(6) gives 0 to 5, so the share is 0 to 50 in steps of ten.
            points += 10 * Chance.Source.Next(6);
        }

        // A later refresh on the same day comes without the chance share: with 197976 stored, it
        // computes 197946 and leaves the higher number alone.
        if (points > quest.CurrentPoints)
        {
            _storageParametersManager.SetValue(quest.CurrentPointsParam, points);
        }
    }

    private void OnCurrencyChanged(Player.CurrencyChangedEvent changed)
    {
        if (changed.Type != CurrencyType.Event || _happeningManager.TokenHappening is not { CommunityQuest: { } quest } happening)
        {
            return;
        }

        _eventTokenText.Text = $"{changed.NewValue}";
        // Spending changes the shown balance but does not lower the total collected.
        if (changed.Diff < 1)
        {
            return;
        }

        // Stored whether or not the animation below can play: 7 collected and a Diff of 3 make 10.
        _storageParametersManager.SetValue(quest.TotalAmountOfCollectedTokens!, quest.CollectedTokens(happening) + changed.Diff);
        if (Visible && _eventTokenIcon.Sprite is { } sprite && GameLevel.Instance?.Player is { } player && _cameraManager.PlayerCamera?.Camera is { } camera)
        {
            _particleAnimation.SetParticleSprite(sprite);
            _particleAnimation.Play(camera.WorldToScreen(player.Transform.Position) with { Z = 0 }, changed.Diff);
        }
    }
}
