namespace Bramblemane.Game;

/// <summary>Draws icons of things from their models.</summary>
public sealed class ObjectScreenshotterManager : Component;
