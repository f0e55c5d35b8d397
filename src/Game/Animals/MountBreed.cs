namespace Bramblemane.Game;

/// <summary>A breed that carries riders.</summary>
public abstract class MountBreed : AnimalBreed;
