namespace Bramblemane.Game;

/// <summary>Knows whether the player is watching a cut-scene instead of playing. Nested cut-scenes are counted.</summary>
public sealed class CutsceneManager : Component
{
    [Inject]
    private InputManager _inputManager = null!;

    private int _counter;

    public bool IsInCutscene => _counter > 0;

    /// <summary>Every call needs a <see cref="LeaveCutscene"/>.</summary>
    public void EnterCutscene()
    {
        if (++_counter == 1)
        {
            EventManager<Cutscenes.CutsceneChangedEvent>.Invoke(new(Entered: true));
        }
    }

    public void LeaveCutscene()
    {
        if (_counter == 0)
        {
            Log.OW(this, "A cut-scene was left that nobody had entered.");
            return;
        }

        if (--_counter == 0)
        {
            EventManager<Cutscenes.CutsceneChangedEvent>.Invoke(new(Entered: false));
        }
    }

    /// <summary>Takes the player's input away until the director stops.</summary>
    public void EnterCutscene(TimelineDirector director)
    {
        EnterCutscene();
        _inputManager.DisableInputModule();
        director.Stopped += OnDirectorStopped;
    }

    private void OnDirectorStopped(TimelineDirector director)
    {
        director.Stopped -= OnDirectorStopped;
        LeaveCutscene();
        _inputManager.EnableInputModule();
    }
}
