namespace Bramblemane.Game;

/// <summary>What makes an animal wild: its fears and what calms them.</summary>
public abstract class WildAnimal : Component;
