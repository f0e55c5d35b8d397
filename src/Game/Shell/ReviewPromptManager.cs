namespace Bramblemane.Game;

/// <summary>Asks, rarely and politely, how the player likes the game.</summary>
public sealed class ReviewPromptManager : Component;
