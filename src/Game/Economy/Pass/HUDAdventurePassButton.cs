/*
 * Shows the state of the season on the HUD and reacts to points and claims while enabled. Show
 * brings the notice up to date and may queue two popups, whose season ids are kept in the user's
 * settings so that they don't return. A points event refreshes the notice and, if the button is
 * visible, starts a routine for each star, which flies from the player to the button and then
 * triggers the hit animators. Whether a reward waits is asked of AdventurePassManager each time
 * and not stored here.
 */
namespace Bramblemane.Game;

/// <summary>Opens the season's board. It shows when a reward waits, announces a season's beginning and end, and catches the stars of new points.</summary>
public sealed class HUDAdventurePassButton : HUDConditionalComponent
{
    /// <summary>
    /// The same number flies for every points event, however many points it brought.
    /// </summary>
    private const int Stars = 8;

    [Authored]
    [Required]
    private WindowHandle _gameMenu = null!;

    /// <summary>Set when the pass has been introduced; before that the button is hidden from new players.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _isIntroduced = null!;

    /// <summary>A scene in which nothing is announced.</summary>
    [Authored]
    private SceneAsset? _entryScene;

    [Authored]
    [Required]
    private SceneObject _noticeIcon = null!;

    [Authored]
    [Required]
    private Template _templateStar = null!;

    [Authored]
    [Required]
    private Transform _starHitPlace = null!;

    /// <summary>Hear the trigger "Play" whenever a star lands.</summary>
    [Authored]
    [Required]
    private Animator[] _hitAnimators = [];

    [Authored]
    [Required]
    private WindowHandle _promoWindow = null!;

    [Authored]
    [Required]
    private WindowHandle _expiryWarningWindow = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    /// <summary>
    /// Needs both a running season and the stored mark of the introduction; a mark that was never
    /// stored counts by its default.
    /// </summary>
    public override bool ConditionsFulfilled => _adventurePassManager.HasInitialized && _storageParametersManager.GetValueOrDefault(_isIntroduced);

    public void OnClick()
    {
        // Opening the menu is what ends the flashing that an event started.
        Flashing = false;
        _uiManager.OpenWindow(_gameMenu);
    }

    public override void Show(bool instantTransition = false)
    {
        // Comes first, since Visible is read below and has to tell the new state.
        base.Show(instantTransition);
        UpdateNotice();
        // Without an entry scene set, announcements may come in any scene.
        if (Visible && !_timeManager.IsFirstSession && (_entryScene is null || _sceneManager.CurrentSceneInfo != _entryScene))
        {
            Announce();
        }
    }

    public void ShowPointsAnimation()
    {
        for (var index = 0; index < Stars; index++)
        {
            // The first star leaves at once and the eighth after 1.12 to 1.54 seconds. The gap is
            // drawn anew for each star, so they come unevenly.
            StartRoutine(CoFlyStar(index * RandomBetween(0.16f, 0.22f), RandomBetween(0.82f, 0.9f)));
        }
    }

    protected override void SubscribeToEvents()
    {
        // The flag is only ever added to, so an event for another button doesn't stop a flashing
        // that is under way.
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.Hamburger);
        this.ListenWhileEnabled<AdventurePass.AdventurePassPointsUpdatedEvent>(OnPointsUpdated);
        this.ListenWhileEnabled<AdventurePass.RewardClaimedEvent>(OnRewardClaimed);
    }

    private static float RandomBetween(float least, float most) => float.Lerp(least, most, Chance.Source.NextSingle());

    /// <summary>Each of the two once in a season.</summary>
    private void Announce()
    {
        var (settings, id) = (_userManager.LocalUser.Settings, _adventurePassManager.Pass.Id);
        if (settings.LastAdventurePassIdSeen != id)
        {
            // The id is stored before the popup is queued, so another Show while it waits doesn't
            // queue it again.
            settings.SetLastAdventurePassIdSeen(id);
            Enqueue(_promoWindow);
        }

        // Independent of the check above: a player who first meets the season shortly before its
        // end gets both popups.
        if (_adventurePassManager.IsSoonExpiring && settings.LastAdventurePassIdExpiring != id)
        {
            settings.SetLastAdventurePassIdExpiring(id);
            Enqueue(_expiryWarningWindow);
        }
    }

    /// <summary>
    /// The step is finished when the window is destroyed and not when it opens, so it lasts as long
    /// as the popup does.
    /// </summary>
    private void Enqueue(WindowHandle popup) => _sequenceManager.Enqueue(
        SequenceOrderType.AdventurePassPromoPopup, step => _uiManager.OpenWindow(popup)!.OnWindowDestroyed += () => _sequenceManager.Finish(step), this);

    /// <summary>While anything covers the world the star is hidden and its time stands still.</summary>
    private IEnumerator<Wait?> CoFlyStar(float delay, float duration)
    {
        var star = _templateStar.Instantiate(Transform);
        // Negative time is the wait before the start. Unscaled time keeps the star moving when the
        // game's time is slowed or stopped.
        for (var time = -delay; time <= duration; time += _uiManager.IsScreenFree ? Clock.UnscaledDelta : 0)
        {
            star.ActiveSelf = time >= 0 && _uiManager.IsScreenFree;
            // Without a player or camera the star stays where it is while its time runs on, so the
            // routine still comes to its end.
            if (star.ActiveSelf && GameLevel.Instance?.Player is { } player && _cameraManager.PlayerCamera?.Camera is { } camera)
            {
                // Worked out anew in every frame, so the starting point follows a player who
                // walks. It lies one unit above the player's position, and Z is dropped to keep
                // the star flat on the screen.
                var source = camera.WorldToScreen(player.Transform.Position + Vector3.UnitY) with { Z = 0 };
                // With a duration of 0.8, a time of 0.2 puts the star a quarter of the way along.
                star.Transform.Position = Vector3.Lerp(source, _starHitPlace.Position, time / duration);
                star.Transform.LocalRotation *= Turn.FromDegrees(new Vector3(0, 0, 3));
            }

            yield return null;
        }

        star.Destroy();
        Array.ForEach(_hitAnimators, animator => animator.SetTrigger(Animator.Hash("Play")));
    }

    private void UpdateNotice() => _noticeIcon.ActiveSelf = _adventurePassManager.HasAnythingToClaim();

    private void OnRewardClaimed(AdventurePass.RewardClaimedEvent claimed) => UpdateNotice();

    private void OnPointsUpdated(AdventurePass.AdventurePassPointsUpdatedEvent updated)
    {
        // Done for a hidden button too, so the notice is right when it appears again; the stars
        // would be wasted there.
        UpdateNotice();
        if (Visible)
        {
            ShowPointsAnimation();
        }
    }
}
