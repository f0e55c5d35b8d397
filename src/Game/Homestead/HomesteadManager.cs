namespace Bramblemane.Game;

/// <summary>Holds the grids that the player decorates.</summary>
public sealed class HomesteadManager : Component;
