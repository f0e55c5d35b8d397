namespace Bramblemane.Game;

public sealed partial class GenericEvent
{
    /// <summary>Whoever waits for this occurrence compares <paramref name="Event"/> with the asset it was given.</summary>
    public record struct GenericInstanceEvent(GenericEvent Event);
}
