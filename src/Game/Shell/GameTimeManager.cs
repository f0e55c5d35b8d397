namespace Bramblemane.Game;

/// <summary>Keeps the hours of the world's day and their light.</summary>
public sealed class GameTimeManager : Component;
