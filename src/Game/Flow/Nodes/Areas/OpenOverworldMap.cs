namespace Bramblemane.Game;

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
        _sceneManager.Required.ShowOverWorldMap(() => ContinuePort(needle, OnComplete));
    }
}
