namespace Bramblemane.Game;

/// <summary>Finds items and keeps their prices as the backend has them.</summary>
public sealed class AssetDBManager : Component;
