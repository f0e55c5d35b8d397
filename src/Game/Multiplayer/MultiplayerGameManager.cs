namespace Bramblemane.Game;

/// <summary>Shows the friends who are in this area.</summary>
public sealed class MultiplayerGameManager : Component;
