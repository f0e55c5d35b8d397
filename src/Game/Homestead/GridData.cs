namespace Bramblemane.Game;

/// <summary>A piece of the player's own ground, as it is when the player first comes there.</summary>
public sealed class GridData : IdentifiedAsset
{
    /// <summary>Nothing can be done there until it has been unlocked.</summary>
    public bool StartsLocked;
}

/// <summary>A cell of a grid.</summary>
public record struct GridPosition([property: Authored] int X, [property: Authored] int Y);
