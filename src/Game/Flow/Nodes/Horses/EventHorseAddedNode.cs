namespace Bramblemane.Game;

/// <summary>A horse has joined the player's own.</summary>
public sealed class EventHorseAddedNode : NewHorseEventNode<Animal.AddedEvent>
{
    protected override void HandleEvent(Animal.AddedEvent ev) => ExecuteFor(ev.Animal);
}
