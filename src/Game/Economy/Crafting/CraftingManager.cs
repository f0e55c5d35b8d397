namespace Bramblemane.Game;

/// <summary>Makes things from ingredients.</summary>
public sealed class CraftingManager : Component;
