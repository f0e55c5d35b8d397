namespace Bramblemane.Game;

/// <summary>Makes the horses that stand in the world.</summary>
public sealed class HorseFactoryManager : Component;
