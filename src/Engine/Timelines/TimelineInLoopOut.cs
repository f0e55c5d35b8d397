namespace Bramblemane.Engine;

/// <summary>Three plays that belong together: one to begin with, one that goes on until it is called off, one to end with.</summary>
public sealed class TimelineInLoopOut : Component
{
    public TimelineDirector? InTimelineDirector;
    public TimelineDirector? LoopTimelineDirector;
    public TimelineDirector? OutTimelineDirector;

    /// <summary>The loop follows by itself.</summary>
    public void PlayIntro()
    {
        if (InTimelineDirector is null)
        {
            return;
        }

        InTimelineDirector.Stopped -= PlayLoop;
        InTimelineDirector.Play();
        InTimelineDirector.Stopped += PlayLoop;
    }

    public void PlayLoop(TimelineDirector director)
    {
        director.Stopped -= PlayLoop;
        LoopTimelineDirector?.Play();
    }

    public void PlayOutro()
    {
        // Stopping the intro begins the loop, so the loop is stopped after it.
        InTimelineDirector?.Stop();
        LoopTimelineDirector?.Stop();
        OutTimelineDirector?.Play();
    }
}
