namespace Bramblemane.Game;

/// <summary>What lists need that are filled anew at every change.</summary>
public static class ItemListExtensions
{
    /// <summary>They leave the layout at once, though they live until the step ends.</summary>
    public static void DestroyCells(this Transform list)
    {
        foreach (var cell in list.Children)
        {
            cell.SceneObject.ActiveSelf = false;
            cell.SceneObject.Destroy();
        }
    }

    /// <summary>Empties the list and goes back to its top.</summary>
    public static void Reset(this ScrollView list, Transform cells)
    {
        cells.DestroyCells();
        list.StopMoving();
        list.NormalizedPosition = Vector2.UnitY;
    }
}
