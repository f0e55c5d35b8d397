namespace Bramblemane.Game;

/// <summary>A clip of a timeline's <see cref="CodeTrack"/> that announces an occurrence, so that graphs can act in time with it.</summary>
public sealed class GenericEventAsset : TimelineCode
{
    [Required]
    public GenericEvent GenericEvent = null!;

    protected override void Run(TimelineDirector director) => EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(GenericEvent));
}
