namespace Bramblemane.Game;

/// <summary>Lets people speak and the player answer.</summary>
public sealed class DialogueManager : Component;
