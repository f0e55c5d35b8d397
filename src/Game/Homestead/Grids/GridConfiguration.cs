namespace Bramblemane.Game;

/// <summary>What a grid is made of while it is played.</summary>
public static class GridConfiguration
{
    /// <summary>One square of a grid. An object stands on its pivot cell; the other cells under it point there.</summary>
    public sealed class Cell(int x, int y)
    {
        public int X => x;

        public int Y => y;

        public GridObject? GridObject { get; private set; }

        public Cell? ParentCell { get; private set; }

        public bool IsParent => GridObject is not null;

        public bool IsOccupied => IsParent || ParentCell is not null;

        public GridPosition Position => new(x, y);

        public void Occupy(GridObject gridObject) => (GridObject, ParentCell) = (gridObject, null);

        public void SetOccupiedByParent(Cell parent) => (GridObject, ParentCell) = (null, parent);

        public void Clear() => (GridObject, ParentCell) = (null, null);
    }
}
