namespace Bramblemane.Game;

/// <summary>Watches whether the device reaches any network.</summary>
public sealed class ConnectionManager : Component;
