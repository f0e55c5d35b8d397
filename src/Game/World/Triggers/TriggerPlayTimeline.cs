namespace Bramblemane.Game;

/// <summary>Plays a timeline the first time the player walks in, once for each visit to the area.</summary>
public sealed class TriggerPlayTimeline : Component, ITriggerListener
{
    [Inject]
    private CutsceneManager _cutsceneManager = null!;

    private bool _triggered;

    [Required]
    public TimelineDirector TimelineDirector = null!;

    public bool StopPlayer;

    /// <summary>The player only watches until the timeline stops.</summary>
    public bool CinemaMode;

    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (_triggered || !other.IsPlayer())
        {
            return;
        }

        _triggered = true;
        if (StopPlayer)
        {
            other.Require<Player>().Controller.Stop();
        }

        TimelineDirector.Play();
        if (CinemaMode && TimelineDirector.IsPlaying)
        {
            _cutsceneManager.EnterCutscene(TimelineDirector);
        }
    }
}
