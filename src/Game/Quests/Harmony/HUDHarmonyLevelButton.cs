/*
 * Sends a burst of stars from an animal to the button when it is befriended or its friendship
 * changes, while OnLateStep redraws level and bar from the user's harmonies. The two halves meet
 * in _pointsInFlight: CoSpawnAllStars raises it by the whole gain before the first star leaves,
 * each star lowers it by its share on landing, and OnLateStep subtracts it, so the bar trails the
 * real total. Animals of other tracks send stars too, but those carry no points and leave the bar
 * alone.
 */
namespace Bramblemane.Game;

/// <summary>Shows the player's level on one track. Points that an animal brings fly into it as stars, and move its bar as they land.</summary>
public sealed class HUDHarmonyLevelButton : HUDComponent
{
    private const int PointsOfStar = 15;
    private const float Pause = 0.18f;

    [Authored]
    [Required]
    private Harmony _harmony = null!;

    [Authored]
    [Required]
    [Opens<GameMenuWindow>]
    private WindowHandle _gameMenu = null!;

    [Authored]
    [Required]
    private Template _levelUpStarTemplate = null!;

    [Authored]
    [Required]
    private Label _levelText = null!;

    [Authored]
    [Required]
    private ProgressBar _insideBar = null!;

    /// <summary>Lies over the bar's filling, and shows from the first star to the last.</summary>
    [Authored]
    [Required]
    private CanvasGroup _lightUp = null!;

    [Authored]
    [Required]
    private Transform _levelImg = null!;

    /// <summary>Where stars land. It does not slide away with the button.</summary>
    [Authored]
    [Required]
    private Transform _starTarget = null!;

    /// <summary>How far to either side of the target a star may land.</summary>
    [Authored]
    private float _starSpread = 30;

    [Authored]
    [Required]
    private SceneObject _harmonyBoost = null!;

    [Authored]
    [Required]
    private SoundEvent _starCollideHandle = null!;

    [Authored]
    [Required]
    private SoundEvent _starsSpawningHandle = null!;

    [Authored]
    [Required]
    private SoundEvent _levelUpHandle = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private HarmonyManager _harmonyManager = null!;

    [Inject]
    private BoostManager _boostManager = null!;

    /// <summary>Points that the track holds already and the bar does not show yet.</summary>
    private int _pointsInFlight;
    /// <summary>
    /// Null until the first update. Comparing with null gives false, so the first level shown plays
    /// neither the sound nor the pulse.
    /// </summary>
    private int? _shownLevel;

    public void OnClick()
    {
        Flashing = false;
        _uiManager.OpenWindow<GameMenuWindow>(_gameMenu, menu => menu.OverrideStartingState = GameMenuWindow.MenuStates.Harmony);
    }

    protected override void OnWake()
    {
        _harmonyBoost.ActiveSelf = _boostManager.HarmonyMultiplier > 1;
        this.Listen<Animal.BefriendEvent>(befriended => SendStars(befriended.Animal, breed => breed.SpeciesTierData.ReputationPoints));
        this.Listen<Animal.FriendshipChanged>(changed => SendStars(changed.Animal, _ => _harmonyManager.GetPointsForFriendship(changed.FromLevel)));
        // The or-assignment means that a request for another button cannot stop a flash that is
        // already on; a click does that.
        this.Listen<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.Hamburger);
    }

    protected override void OnLateStep()
    {
        if (_userManager.LocalUser is not { IsLoaded: true, Harmonies: var harmonies })
        {
            return;
        }

        var (level, points) = (harmonies.Level(_harmony), harmonies.Reputation(_harmony) - _pointsInFlight);
        // Reputation counts within a level, so a level gained while stars still fly makes the
        // difference negative. If level 5 costs 100 and a gain of 30 at 90 points leads to level 5
        // with 20, then 20 - 30 = -10 becomes 90 of level 4. The old level stays on show until
        // enough stars have landed.
        if (points < 0 && level > _shownLevel)
        {
            points += _harmony.GetRequiredPointsByLevel(level--);
        }

        // At the highest level the bar is full, and no cost is asked for a level beyond it.
        var fill = level == _harmony.MaxLevel ? 1 : Math.Clamp((float)points / _harmony.GetRequiredPointsByLevel(level + 1), 0, 1);
        // Within a level the bar only rises, by at most two full lengths a second: from 0.4, a
        // step of 0.01 s reaches 0.42 at most. A change of level sets it at once, since it may
        // have to drop.
        _insideBar.Value = level != _shownLevel ? fill : Math.Clamp(fill, _insideBar.Value, _insideBar.Value + (2 * Clock.UnscaledDelta));
        if (level != _shownLevel)
        {
            UpdateLevelText(level);
        }
    }

    private void UpdateLevelText(int level)
    {
        if (level > _shownLevel)
        {
            Sounds.PlayOnce(_levelUpHandle.Path);
            _levelImg.TweenScale(1.5f, 0.34f).From(Vector3.One).Eased(Ease.InOutQuad).Repeated(2, LoopKind.Yoyo).Unscaled();
        }

        (_shownLevel, _levelText.Text) = (level, $"{level}");
    }

    private void SendStars(SceneObject? animal, Func<AnimalBreed, int> pointsOf)
    {
        // An animal that is missing, or has neither horse nor companion data, ends as null here
        // and sends nothing.
        if (((AnimalBreed?)animal?.Get<HorseData>()?.Data?.Breed ?? animal?.Get<CompanionData>()?.Data?.Breed) is { } breed && IsActiveAndEnabled)
        {
            Sounds.PlayOnce(_starsSpawningHandle.Path);
            StartRoutine(CoSpawnAllStars(animal!.Transform.Position, pointsOf(breed), movesBar: breed.Harmony == _harmony));
        }
    }

    private IEnumerator<Wait?> CoSpawnAllStars(Vector3 animal, int points, bool movesBar)
    {
        // Leaves before input is covered or points are counted as in flight, so there is nothing
        // to undo.
        if (points <= 0 || _cameraManager.PlayerCamera?.Camera is not { } camera)
        {
            yield break;
        }

        // Held across the waits below and released when the routine ends, after the last star and
        // a closing pause.
        using var blocked = InputCover.Take(this);
        _pointsInFlight += movesBar ? points : 0;
        var start = camera.WorldToScreen(animal + Vector3.UnitY) with { Z = 0 };
        var flights = new List<Tween>();
        yield return Wait.RealSeconds(Pause);
        // 40 points make three stars, worth 15, 15 and 10. The shares add up to the gain, which
        // brings _pointsInFlight back to where it was.
        for (var left = points; left > 0; left -= PointsOfStar)
        {
            yield return Wait.RealSeconds(Between(0.12f, Pause));
            flights.Add(SpawnStar(start, movesBar ? Math.Min(left, PointsOfStar) : 0, isLast: left <= PointsOfStar));
        }

        // There is at least one flight, as points is above 0. Stars leave at least 0.12 s apart
        // and their flight times differ by at most 0.1 s, so the last to leave is also the last to
        // land.
        yield return flights[^1];
        yield return Wait.RealSeconds(Pause);
    }

    private Tween SpawnStar(Vector3 start, int points, bool isLast)
    {
        const float BurstSeconds = 0.08f;
        var seconds = Between(0.8f, 0.9f);
        var star = _levelUpStarTemplate.Instantiate(_starTarget).Require<CanvasGroup>();
        star.Transform.Position = start;
        // Append starts a step after the one before, and Join runs beside it: the star flies,
        // turns and grows together, sounds on arrival, then swells and fades. Only after that
        // burst are its points released to the bar.
        return new TweenSequence(this)
            .Append(star.Transform.TweenPosition(_starTarget.Position + new Vector3(Between(-_starSpread, _starSpread), 0, 0), seconds).Eased(Ease.InQuad))
            .Join(star.Transform.TweenTurnBy(new Vector3(0, 0, 150), seconds))
            .Join(star.Transform.TweenScale(1, seconds / 3).From(Vector3.Zero))
            .Call(() => Sounds.PlayOnce(_starCollideHandle.Path))
            .Append(star.Transform.TweenScale(1.3f, BurstSeconds).From(Vector3.One))
            .Join(star.FadeTo(0, BurstSeconds))
            .Unscaled()
            .OnComplete(() =>
            {
                _pointsInFlight -= points;
                _lightUp.FadeTo(points > 0 && !isLast ? 1 : 0, 0.1f).Unscaled();
                star.SceneObject.Destroy();
            });
    }

    private static float Between(float least, float most) => float.Lerp(least, most, Chance.Source.NextSingle());
}
