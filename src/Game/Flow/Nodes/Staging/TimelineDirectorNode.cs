namespace Bramblemane.Game;

/// <summary>Plays a timeline, if need be as a scene that the player only watches.</summary>
public sealed class TimelineDirectorNode : FlowRunnerNode
{
    private readonly Injected<CutsceneManager> _cutsceneManager = new();

    public Input<SceneObject> Target;
    public bool StopPlayer;

    /// <summary>No input and no HUD until the timeline stops.</summary>
    public bool CinemaMode;

    /// <summary>Hides the player and the player's animals until the timeline stops.</summary>
    public bool HidePlayer;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void Play()
    {
        var director = GetDirector();
        if (!director.IsActiveAndEnabled)
        {
            // It would never stop, and so input, HUD and player would never come back.
            throw NodeError("The timeline cannot play while it is switched off:", director.SceneObject);
        }

        if (StopPlayer)
        {
            Player?.Controller.Stop();
        }

        if (HidePlayer && GameLevel.Instance is { } level)
        {
            WhenStopped(director, () => level.OrNone()?.TogglePlayerAndPets(toggledOn: true));
            level.TogglePlayerAndPets(toggledOn: false);
        }

        director.Play();
        if (CinemaMode)
        {
            _cutsceneManager.Required.EnterCutscene(director);
        }

        // A timeline that does not loop plays to its end even when the graph is gone, and gives input, HUD and player back then.
        if (director.Loops && (CinemaMode || HidePlayer))
        {
            var hold = FlowHold.Take(GetFlowState(), FlowHold.Kind.Timeline, director.Stop);
            WhenStopped(director, () => hold.Forget());
        }

        WhenStopped(director, Continuation(OnComplete));
    }

    [RunnerInput]
    public void Stop() => GetDirector().Stop();

    private static void WhenStopped(TimelineDirector director, Action action)
    {
        director.Stopped += Once;

        void Once(TimelineDirector stopped)
        {
            stopped.Stopped -= Once;
            action();
        }
    }

    private TimelineDirector GetDirector() =>
        GetComponent<TimelineDirector>(Target, "Could not get SceneObject", "Could not find TimelineDirection on SceneObject");
}
