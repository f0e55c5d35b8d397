namespace Bramblemane.Game;

/// <summary>Takes the player to an area, or opens and closes the way there.</summary>
public sealed class AreaNode : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();

    public Input<SceneAsset> Scene;

    /// <summary>Where the player appears; left out, the area decides.</summary>
    public Input<WorldPointAsset> Spawn;

    [Output]
    public bool IsLoaded => _sceneManager.Required.IsActive(GetScene());

    [Output]
    public bool IsUnlocked => User.Areas.IsUnlocked(GetScene());

    /// <summary>Unlocked, or open from the start.</summary>
    [Output]
    public bool IsOpen => User.Areas.IsOpen(GetScene());

    [Output]
    public string SceneName => GetScene().HumanName;

    [Output]
    public SceneAsset? CurrentScene => _sceneManager.Required.CurrentSceneInfo;

    [RunnerInput]
    public void ChangeTo() => _sceneManager.Required.SwitchTo(GetScene(), Spawn.Read());

    [RunnerInput]
    public void Unlock() => User.Areas.Unlock(GetScene());

    [RunnerInput]
    public void Lock() => User.Areas.Lock(GetScene());

    private SceneAsset GetScene() => Scene.Read() ?? throw NodeError("Scene is not specified.");
}
