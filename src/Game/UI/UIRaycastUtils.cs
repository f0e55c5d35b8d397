namespace Bramblemane.Game;

/// <summary>Tells whether a tap belongs to the interface, so that it does not move the player as well.</summary>
public static class UIRaycastUtils
{
    public const int UILayer = Canvas.Layer;

    private static readonly List<CanvasHit> Hits = [];

    /// <summary>True when the top-most thing there is part of the interface; other things on a canvas let the tap through to the world.</summary>
    public static bool IsBlockedByUI(Vector3 screenPosition)
    {
        if (EventSystem.Current?.CurrentModule is null)
        {
            return false;
        }

        // No window covers the bars beside the picture, and no world is seen there.
        var point = new Vector2(screenPosition.X, screenPosition.Y);
        if (!new Rect(0, 0, Display.Width, Display.Height).Contains(point))
        {
            return true;
        }

        CanvasSystem.Raycast(point, Hits);
        var isBlocked = Hits.Count > 0 && Hits[0].SceneObject.Layer == UILayer;
        Hits.Clear();
        return isBlocked;
    }
}
