namespace Bramblemane.Game;

/// <summary>Shows the player how something is done, once.</summary>
public sealed class TutorialManager : Component;
