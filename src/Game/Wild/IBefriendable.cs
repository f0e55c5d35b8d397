namespace Bramblemane.Game;

/// <summary>An animal that can become a friend.</summary>
public interface IBefriendable
{
    Transform Transform { get; }

    WildAnimal? Wild { get; }
}
