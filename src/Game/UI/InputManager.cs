namespace Bramblemane.Game;

/// <summary>Hands what the player points at to whoever listens for it now.</summary>
public sealed class InputManager : Component;
