namespace Bramblemane.Game;

/// <summary>Marks the end of a trail for those who can follow it.</summary>
public sealed class TrackingIndicator : ClickableIndicator;
