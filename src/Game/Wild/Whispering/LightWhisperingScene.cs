namespace Bramblemane.Game;

/// <summary>Shows the player with a sick horse for the game of light whispering, and tells its opener how that ended.</summary>
public sealed class LightWhisperingScene : Component
{
    private Action? _onSuccess;
    private Action? _onFail;
    private bool _isSetUp;
    private bool _isReturning;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private AnimalStage _stage = null!;

    [Authored]
    [Required]
    private SceneObject _player = null!;

    /// <summary>Helps authors to lay out the scene; the real horse is put under its parent instead.</summary>
    [Authored]
    [Required]
    private SceneObject _dummyHorse = null!;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _sickAnimation = null!;

    [Authored]
    [Required]
    private HUDHandle _hudHandle = null!;

    [Authored]
    [Required]
    private SceneLinkAsset _scene = null!;

    /// <summary>Without a horse it shows the player's main one.</summary>
    public void Setup(Horse? horse, Action? onSuccess, Action? onFail)
    {
        (_onSuccess, _onFail, _isSetUp) = (onSuccess, onFail, true);
        _uiManager.GetHUD(_hudHandle)?.Hide(instantTransition: false);
        _gameTimeManager.ForceUpdateAmbientLight();
        _stage.Raise(horse.OrNone()?.SceneObject);

        var parent = _dummyHorse.Transform.Parent!;
        _dummyHorse.Destroy();
        var data = horse?.HorseData.Data ?? _horseManager.GenerateHorseDataInstance(_userManager.LocalUser.Horses.Active!);
        var figure = _horseFactoryManager.CreateDisplayHorse(data, parent.Position, parent.Rotation, parent);
        figure.RequireInChildren<Animator>().SetInt("LoopingActionIndex", _sickAnimation.Value);
        AnimalStage.Cast(figure);
        AnimalStage.Cast(_player);
    }

    public void Return(bool success)
    {
        if (!_isReturning)
        {
            _isReturning = true;
            _sceneManager.PopAdditiveScene(_scene, success ? _onSuccess : _onFail);
        }
    }

    /// <summary>The horse stays as it is, and the player may try again.</summary>
    public void Leave() => Return(success: false);

    protected override void OnDestroy()
    {
        if (_isSetUp && !_sceneManager.IsSwitching)
        {
            _uiManager.OrNone()?.GetHUD(_hudHandle)?.Show();
        }
    }
}
