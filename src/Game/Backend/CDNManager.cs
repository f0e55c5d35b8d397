namespace Bramblemane.Game;

/// <summary>Fetches files from the server and keeps copies of them.</summary>
public sealed class CDNManager : Component;
