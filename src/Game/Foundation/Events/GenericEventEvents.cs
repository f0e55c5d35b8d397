namespace Bramblemane.Game;

public sealed partial class GenericEvent
{
    /// <summary>Listeners compare <paramref name="Event"/> with the asset that they wait for.</summary>
    public record struct GenericInstanceEvent(GenericEvent Event);
}
