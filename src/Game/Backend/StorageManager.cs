namespace Bramblemane.Game;

/// <summary>Loads, saves and uploads what the player has.</summary>
public sealed class StorageManager : Component;
