namespace Bramblemane.Game;

/// <summary>Marks an object whose clip calls for a single sound; it has nothing to do itself.</summary>
public sealed class PlaySingleSFX_Animation : Component;
