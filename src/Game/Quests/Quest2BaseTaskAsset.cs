namespace Bramblemane.Game;

/// <summary>One thing to do for a quest.</summary>
public abstract class Quest2BaseTaskAsset : IdentifiedAsset;
