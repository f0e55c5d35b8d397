namespace Bramblemane.Game;

/// <summary>Counts what the player does towards the season's tasks.</summary>
public sealed class AdventurePassEngagementManager : Component;
