namespace Bramblemane.Game;

/// <summary>Paints several layers into one picture for a material.</summary>
public sealed class TextureMerger2Manager : Component;
