namespace Bramblemane.Game;

/// <summary>The arithmetic between places in the world, the cells of one grid and the footprints on them.</summary>
public sealed class GridUtils : Component
{
    public const string BlockerId = "fb342d90-d4b5-43a5-a70c-1397950598c4";

    private Transform _anchor = null!;
    private float _cellSize;
    private int _rowCount;
    private int _columnCount;

    public static bool IsBlocker(string? id) => id == BlockerId;

    /// <summary>Of an even size the larger half lies above the pivot.</summary>
    public static GridPosition FootprintMinValues(GridPosition pivot, GridPosition size) =>
        new(pivot.X - ((size.X - 1) / 2), pivot.Y - ((size.Y - 1) / 2));

    public static GridPosition FootprintMaxValues(GridPosition pivot, GridPosition size) => new(pivot.X + (size.X / 2), pivot.Y + (size.Y / 2));

    /// <summary>Where a foot lies in its footprint after a quarter turn; <paramref name="size"/> is that before the turn.</summary>
    public static GridPosition GetRotatedFootprintPosition(GridPosition foot, GridPosition size, bool clockwise) =>
        clockwise ? new(foot.Y, size.X - 1 - foot.X) : new(size.Y - 1 - foot.Y, foot.X);

    public void Init(Transform anchor, float cellSize, int rowCount, int columnCount) =>
        (_anchor, _cellSize, _rowCount, _columnCount) = (anchor, cellSize, rowCount, columnCount);

    /// <summary>Shifted by less than half a cell, so that the pivots of odd and of even footprints both find their cell.</summary>
    public GridPosition GetGridPosition(Vector3 world)
    {
        var cells = ((world - _anchor.Position) / _cellSize) - new Vector3(_cellSize / 2);
        return new((int)MathF.Floor(cells.X), (int)MathF.Floor(cells.Z));
    }

    /// <summary>The middle of the cell; with <paramref name="adjust"/> that of the object's footprint when its pivot is there.</summary>
    public Vector3 GetWorldPosition(GridPosition cell, GridObject gridObject, bool adjust = true)
    {
        var size = gridObject.FootprintSize;
        return _anchor.Position + (_cellSize * new Vector3(cell.X + Middle(size.X), 0, cell.Y + Middle(size.Y)));

        float Middle(int cells) => adjust && int.IsEvenInteger(cells) ? 1 : 0.5f;
    }

    /// <summary>The nearest pivot with which the whole footprint lies on the grid.</summary>
    public GridPosition AdjustForFootPrintsOutOfBounds(GridObject gridObject, GridPosition pivot)
    {
        var (min, max) = (FootprintMinValues(pivot, gridObject.FootprintSize), FootprintMaxValues(pivot, gridObject.FootprintSize));
        return pivot + new GridPosition(Shift(min.X, max.X, _rowCount), Shift(min.Y, max.Y, _columnCount));

        static int Shift(int min, int max, int count) => Math.Max(0, -min) - Math.Max(0, max - (count - 1));
    }

    /// <summary>The cell under which an object is saved.</summary>
    public GridPosition GetGridPositionAdjustedForBounds(GridObject gridObject) =>
        AdjustForFootPrintsOutOfBounds(gridObject, GetGridPosition(gridObject.Transform.Position));

    /// <summary>A footprint with one even side lies across the cells after a quarter turn; this puts it back onto them.</summary>
    public void AdjustPositionAfterRotation(GridObject gridObject)
    {
        var size = gridObject.FootprintSize;
        var shift = (size.X % 2) - (size.Y % 2);
        gridObject.Transform.Position += new Vector3(shift, 0, -shift) * (_cellSize / 2);
    }
}
