namespace Bramblemane.Game;

/// <summary>Holds the record of the player of this run.</summary>
public sealed class UserManager : Component;
