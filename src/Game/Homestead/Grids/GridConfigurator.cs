namespace Bramblemane.Game;

/// <summary>How content describes what stands on a grid before the player first comes.</summary>
public static class GridConfigurator
{
    /// <summary>One line of a layout: an item with its pivot on a cell.</summary>
    public sealed class ObjectInGrid
    {
        [Required]
        public AssetDBEntryAsset Item = null!;

        public int X;

        public int Y;

        /// <summary>Clockwise quarter turns.</summary>
        public int Rotations;

        /// <summary>Stands once on every cell of a rectangle of this size, which is how blockers are laid.</summary>
        public GridPosition Fills = new(1, 1);
    }
}
