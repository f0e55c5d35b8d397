namespace Bramblemane.Game;

/// <summary>Runs the graphs of the player's quests.</summary>
public sealed class Quest2Manager : Component;
