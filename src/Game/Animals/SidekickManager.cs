namespace Bramblemane.Game;

/// <summary>Brings the sidekick along in areas that it may enter.</summary>
public sealed class SidekickManager : Component;
