namespace Bramblemane.Game;

/// <summary>Marks a place that a <see cref="HideShowAnimator"/> beside it moves to.</summary>
[OnRectangle]
public sealed class HideShowPosition : Component;
