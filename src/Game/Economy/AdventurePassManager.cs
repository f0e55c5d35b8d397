namespace Bramblemane.Game;

/// <summary>Runs the season's track of rewards.</summary>
public sealed class AdventurePassManager : Component;
