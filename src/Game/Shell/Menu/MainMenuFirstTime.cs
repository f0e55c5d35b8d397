namespace Bramblemane.Game;

/// <summary>What a new player sees first: the gift on the doorstep, a few words about the game, and the way into the world.</summary>
public sealed class MainMenuFirstTime : Component
{
    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private SceneAsset? _switchToScene;

    [Required]
    [Authored]
    [Opens<BetaUpdateGiftWindow>]
    private WindowHandle? _windowBetaGift;

    /// <summary>What the store is for, shown before the first ride.</summary>
    [Required]
    [Authored]
    private SceneObject? _iapInfoWindow;

    public void PlayButtonPressed() => _iapInfoWindow!.ActiveSelf = true;

    public void CloseIAPInfoButton() => SwitchScene();

    public void SwitchScene() => _sceneManager.SwitchTo(_switchToScene!);

    protected override void OnWake()
    {
        _iapInfoWindow!.ActiveSelf = false;
    }

    protected override void OnStart() => StartRoutine(CoGive());

    /// <summary>Not before the player can see it.</summary>
    private IEnumerator<Wait?> CoGive()
    {
        yield return Wait.While(() => _sceneManager.IsSwitching);
        if (_backendManager.TakeGift() is { } gift)
        {
            _uiManager.OpenWindow<BetaUpdateGiftWindow>(
                _windowBetaGift!, window => window.Setup(gift.Message, gift.HardCurrency, gift.SoftCurrency, gift.Items, gift.IsCredited));
        }
    }
}
