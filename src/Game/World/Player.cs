namespace Bramblemane.Game;

/// <summary>The hub of the player's rider: everything about it is found from here.</summary>
public sealed partial class Player : Component;
