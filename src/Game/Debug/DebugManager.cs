namespace Bramblemane.Game;

/// <summary>Lets testers look at the running game and change it.</summary>
public sealed class DebugManager : Component;
