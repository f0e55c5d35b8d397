namespace Bramblemane.Game;

/// <summary>A breed of horses or alpacas.</summary>
public sealed class HorseBreed : MountBreed;
