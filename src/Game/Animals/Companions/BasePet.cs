namespace Bramblemane.Game;

/// <summary>A companion that follows its owner.</summary>
public class BasePet : Component;
