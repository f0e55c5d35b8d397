namespace Bramblemane.Game;

/// <summary>Makes the companions that stand in the world.</summary>
public sealed class CompanionFactoryManager : Component;
