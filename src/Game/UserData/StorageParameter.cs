namespace Bramblemane.Game;

/// <summary>Names one thing the story remembers.</summary>
public abstract class StorageParameter : IdentifiedAsset;
