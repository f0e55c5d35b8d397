namespace Bramblemane.Game;

/// <summary>Finds the people of this area by who they are.</summary>
public sealed class ActorManager : Component;
