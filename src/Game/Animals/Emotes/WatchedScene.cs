namespace Bramblemane.Game;

/// <summary>A moment that the player watches until it is disposed: a cut-scene in which a press only asks for its end.</summary>
internal sealed class WatchedScene : IDisposable
{
    private readonly BlockInputListener _blocker = new();
    private readonly CutsceneManager _cutsceneManager;
    private readonly InputManager _inputManager;

    public WatchedScene(CutsceneManager cutsceneManager, InputManager inputManager)
    {
        (_cutsceneManager, _inputManager) = (cutsceneManager, inputManager);
        cutsceneManager.EnterCutscene();
        inputManager.Register(_blocker);
    }

    public bool IsTapped => _blocker.HasDowned;

    public void Dispose()
    {
        _inputManager.Unregister(_blocker);
        _cutsceneManager.OrNone()?.LeaveCutscene();
    }
}
