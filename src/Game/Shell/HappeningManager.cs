namespace Bramblemane.Game;

/// <summary>Knows which event of the calendar runs.</summary>
public sealed class HappeningManager : Component;
