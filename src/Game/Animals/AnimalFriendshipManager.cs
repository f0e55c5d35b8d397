namespace Bramblemane.Game;

/// <summary>Holds the rules by which friendship with animals grows.</summary>
public sealed class AnimalFriendshipManager : Component;
