namespace Bramblemane.Game;

/// <summary>A place in the world that asks for a skill.</summary>
public abstract class Challenge : Component;
