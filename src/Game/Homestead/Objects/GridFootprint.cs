namespace Bramblemane.Game;

/// <summary>One foot of a <see cref="GridObject"/>: the tile that marks a cell under it.</summary>
public sealed class GridFootprint : Component
{
    /// <summary>Counted from the corner of the footprint as it is turned now.</summary>
    public GridPosition LocalGridPosition { get; set; }
}
