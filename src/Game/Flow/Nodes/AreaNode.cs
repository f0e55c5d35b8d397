namespace Bramblemane.Game;

/// <summary>Takes the player to an area, or opens and closes the way there.</summary>
public sealed class AreaNode : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();
    private readonly Injected<UserManager> _userManager = new();

    public Input<SceneAsset> Scene;

    /// <summary>Where the player appears; left out, the area decides.</summary>
    public Input<WorldPointAsset> Spawn;

    [Output]
    public bool IsLoaded => _sceneManager.Get?.IsActive(GetScene()) == true;

    [Output]
    public bool IsUnlocked => UserAreas.IsUnlocked(GetScene());

    [Output]
    public string SceneName => GetScene().HumanName;

    [Output]
    public SceneAsset? CurrentScene => _sceneManager.Get?.CurrentSceneInfo;

    private AreasController UserAreas => _userManager.Get?.LocalUser.Areas ?? throw NodeError("The player's record is not loaded.");

    [RunnerInput]
    public void ChangeTo() => _sceneManager.Get?.SwitchTo(GetScene(), Spawn.Read());

    [RunnerInput]
    public void Unlock() => UserAreas.Unlock(GetScene());

    [RunnerInput]
    public void Lock() => UserAreas.Lock(GetScene());

    private SceneAsset GetScene() => Scene.Read() ?? throw NodeError("Scene is not specified.");
}

/// <summary>Adds a scene to the area or takes it away, lower orders first.</summary>
public sealed class AdditiveSceneNode : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();

    [Required]
    public Input<SceneLinkAsset> Scene;

    public Input<int> Order;

    /// <summary>Does not run when there was nothing to do.</summary>
    [Later]
    public RunnerOutput OnComplete;

    [Output]
    public bool IsLoaded => _sceneManager.Get?.IsLoaded(GetScene()) == true;

    [RunnerInput]
    public void Load()
    {
        var needle = GetFlowNeedle();
        _sceneManager.Get?.AdditiveLoad(GetScene(), () => ContinuePort(needle, OnComplete), Order.Read());
    }

    [RunnerInput]
    public void Unload()
    {
        var needle = GetFlowNeedle();
        _sceneManager.Get?.AdditiveUnload(GetScene(), () => ContinuePort(needle, OnComplete), Order.Read());
    }

    protected override void Check(ContentCheck check)
    {
        if (!Scene.IsConnected && Scene.Read()?.FindProblemOnTop() is { } problem)
        {
            check.Problem($"{NodeName}.{nameof(Scene)}", problem);
        }
    }

    private SceneLinkAsset GetScene() => Scene.Read() ?? throw NodeError("Scene is not specified.");
}

/// <summary>Opens the map of the whole country.</summary>
public sealed class OpenOverworldMap : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();

    /// <summary>Does not run when the map was open already.</summary>
    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void Open()
    {
        var needle = GetFlowNeedle();
        _sceneManager.Get?.ShowOverWorldMap(() => ContinuePort(needle, OnComplete));
    }
}

/// <summary>Says where the player appears in the next area.</summary>
public sealed class SetSpawnNode : FlowRunnerNode
{
    private readonly Injected<SceneManager> _sceneManager = new();

    public Input<WorldPointAsset> Spawn;

    [RunnerInput]
    public void Set() => SetSpawn(Spawn.Read());

    [RunnerInput]
    public void Clear() => SetSpawn(null);

    private void SetSpawn(WorldPointAsset? spawn)
    {
        if (_sceneManager.Get is { } sceneManager)
        {
            sceneManager.NextPlayerSpawn = spawn;
        }
    }
}
