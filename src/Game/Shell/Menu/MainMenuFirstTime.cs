namespace Bramblemane.Game;

/// <summary>What a new player sees first: a way into the world.</summary>
public sealed class MainMenuFirstTime : Component
{
    [Inject]
    private SceneManager _sceneManager = null!;

    [Required]
    [Authored]
    private SceneAsset? _switchToScene;

    public void SwitchScene() => _sceneManager.SwitchTo(_switchToScene!);

    protected override void OnWake() => this.Inject();
}
