using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>
/// The cut-scene that seals a friendship: the animal comes to the outstretched hand, the player touches it, and it is docile.
/// The game's time stands still meanwhile.
/// </summary>
public abstract class BefriendScene : Component, IInputReceiver
{
    private Action? _onDestroy;
    private bool _isTapped;
    private bool _hasInitialized;

    [Sibling]
    private AnimalStage _stage = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private CutsceneManager _cutsceneManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private HarmonyManager _harmonyManager = null!;

    [Authored]
    [Required]
    private SceneLinkAsset _scene = null!;

    [Authored]
    [Required]
    private SceneObject _player = null!;

    /// <summary>Helps authors to lay out the scene; the real animal is put under its parent instead.</summary>
    [Authored]
    [Required]
    private SceneObject _dummyAnimal = null!;

    [Authored]
    [Required]
    private TimelineDirector _timelineDirectorIn = null!;

    /// <summary>Plays while the scene waits for the touch.</summary>
    [Authored]
    [Required]
    private TimelineDirector _timelineDirectorLoop = null!;

    [Authored]
    [Required]
    private TimelineDirector _timelineDirectorOut = null!;

    /// <summary>Asks for the touch.</summary>
    [Authored]
    [Required]
    private SceneObject _handIcon = null!;

    /// <summary>Hides the change back to the world.</summary>
    [Authored]
    [Required]
    private Template _veil = null!;

    public bool IsWaitingForTouch => _handIcon.ActiveSelf;

    protected abstract IBefriendable? Friend { get; }

    protected abstract string AnalyticsEvent { get; }

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) => _isTapped |= !data.Canceled;

    /// <summary>Makes the figure of the animal and binds it to the timelines with <see cref="Bind"/>.</summary>
    protected abstract void SpawnAnimal(Transform parent);

    protected abstract void MakeDocile();

    /// <summary>The animal has come to the hand.</summary>
    protected virtual void BeginOffering()
    {
    }

    protected virtual void BeginStroking()
    {
    }

    protected void SetupInternal(Action onDestroy)
    {
        _cutsceneManager.EnterCutscene();
        _gameTimeManager.Pause();
        _inputManager.Register(this);
        _handIcon.ActiveSelf = false;
        (_onDestroy, _hasInitialized) = (onDestroy, true);
        StartRoutine(CoPlay());
    }

    protected void UseTimelines(Timeline intro, Timeline loop, Timeline outro) =>
        (_timelineDirectorIn.Timeline, _timelineDirectorLoop.Timeline, _timelineDirectorOut.Timeline) = (intro, loop, outro);

    protected void Bind(string track, SceneObject figure)
    {
        AnimalStage.Cast(figure);
        var animator = figure.RequireInChildren<Animator>();
        foreach (var director in (ReadOnlySpan<TimelineDirector>)[_timelineDirectorIn, _timelineDirectorLoop, _timelineDirectorOut])
        {
            director.Bind(track, animator);
            director.Bind("Voice", animator);
        }
    }

    protected override void OnWake() => _dummyAnimal.ActiveSelf = false;

    protected override void OnDestroy()
    {
        if (_hasInitialized)
        {
            _gameTimeManager.Unpause();
            _inputManager.Unregister(this);
            _onDestroy?.Invoke();
        }
    }

    private IEnumerator<Wait?> CoPlay()
    {
        _gameTimeManager.ForceUpdateAmbientLight();
        _stage.Raise(Friend?.SceneObject);
        AnimalStage.Cast(_player);
        Announce(BefriendingScene.BefriendingSceneToggle.Entered);
        SpawnAnimal(_dummyAnimal.Transform.Parent!);

        // Begun in the same step in which the intro ends, so that no frame shows the figures without a pose.
        _timelineDirectorIn.Stopped += _ => _timelineDirectorLoop.Play();
        yield return StartRoutine(CoPlayPart(_timelineDirectorIn));
        BeginOffering();
        yield return StartRoutine(CoWaitForTouch());
        MakeDocile();
        _timelineDirectorLoop.Stop();
        BeginStroking();
        yield return StartRoutine(CoPlayPart(_timelineDirectorOut));

        _veil.Instantiate().MoveTo(_sceneManager.SceneObject.Scene);
        _sceneManager.PopAdditiveScene(_scene, OnSceneUnloaded);
    }

    /// <summary>A tap skips the rest.</summary>
    private IEnumerator<Wait?> CoPlayPart(TimelineDirector director)
    {
        _isTapped = false;
        director.Play();
        director.Evaluate();
        yield return Wait.Until(() => _isTapped || !director.IsPlaying);
        director.Time = director.Duration;
        yield return Wait.While(() => director.IsPlaying);
    }

    private IEnumerator<Wait?> CoWaitForTouch()
    {
        _isTapped = false;
        _handIcon.ActiveSelf = true;
        _handIcon.Transform.TweenScale(1.5f, 0.75f).Eased(Ease.InOutCubic).After(1).Repeated(kind: LoopKind.Yoyo).Unscaled();
        yield return Wait.Until(() => _isTapped);
        _handIcon.ActiveSelf = false;
    }

    private void OnSceneUnloaded()
    {
        try
        {
            if (Friend is { } animal)
            {
                FaceFriend(animal);
                Reward(animal);
            }
        }
        finally
        {
            _cutsceneManager.LeaveCutscene();
        }
    }

    /// <summary>As in the scene. The view that opens now looks past the player at whom they face, and a small animal would be hidden elsewhere.</summary>
    private static void FaceFriend(IBefriendable animal)
    {
        if (GameLevel.Instance?.Player.OrNone()?.Transform is { } player)
        {
            player.Rotation = Turn.Look(VectorUtils.FlatDirection(player.Position, animal.Transform.Position));
        }
    }

    private void Reward(IBefriendable animal)
    {
        var breed = animal.Wild.Breed;
        AnalyticsHelper.Event(
            AnalyticsEvent,
            (Keys.Type, breed.Id),
            (Keys.Rarity, breed.SpeciesTier.ToString()),
            (Keys.Value, animal.Wild.BaitController.TreatId));
        _harmonyManager.AddReputation(breed.Harmony, breed.SpeciesTierData.ReputationPoints, ignoreBoost: false);
        EventManager<Animal.BefriendEvent>.Invoke(new(animal.SceneObject));
        Announce(BefriendingScene.BefriendingSceneToggle.Closed);
    }

    private static void Announce(BefriendingScene.BefriendingSceneToggle toggle) => EventManager<BefriendingScene.OnBefriendingScene>.Invoke(new(toggle));
}
