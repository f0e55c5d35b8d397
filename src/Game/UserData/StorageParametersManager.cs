namespace Bramblemane.Game;

/// <summary>Reads and writes what the story remembers.</summary>
public sealed class StorageParametersManager : Component;
