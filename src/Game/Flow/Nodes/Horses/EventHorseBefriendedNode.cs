namespace Bramblemane.Game;

/// <summary>A wild horse has become a friend.</summary>
public sealed class EventHorseBefriendedNode : NewHorseEventNode<Animal.BefriendEvent>
{
    protected override void HandleEvent(Animal.BefriendEvent ev) => ExecuteFor(ev.Animal);
}
