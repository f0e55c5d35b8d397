namespace Bramblemane.Game;

/// <summary>Reports how smoothly an area is drawn.</summary>
public sealed class FPSManager : Component;
