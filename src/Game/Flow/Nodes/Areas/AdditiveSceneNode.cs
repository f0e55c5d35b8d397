/*
 * Passes a linked scene and its order to SceneManager for loading or unloading, with a callback
 * that continues the flow at OnComplete. GetScene guards these calls and IsLoaded against a
 * missing scene.
 */
namespace Bramblemane.Game;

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
    public bool IsLoaded => _sceneManager.Required.IsLoaded(GetScene());

    [RunnerInput]
    public void Load()
    {
        // Taken before the request, so that the callback can continue this same run even after
        // Load has returned.
        var needle = GetFlowNeedle();
        _sceneManager.Required.AdditiveLoad(GetScene(), () => ContinuePort(needle, OnComplete), Order.Read());
    }

    [RunnerInput]
    public void Unload()
    {
        var needle = GetFlowNeedle();
        _sceneManager.Required.AdditiveUnload(GetScene(), () => ContinuePort(needle, OnComplete), Order.Read());
    }

    protected override void Check(ContentCheck check)
    {
        // A connected input gets its value from another node, so just a scene set here is checked.
        if (!Scene.IsConnected && Scene.Read()?.FindProblemOnTop() is { } problem)
        {
            check.Problem($"{NodeName}.{nameof(Scene)}", problem);
        }
    }

    private SceneLinkAsset GetScene() => Scene.Read() ?? throw NodeError("Scene is not specified.");
}
