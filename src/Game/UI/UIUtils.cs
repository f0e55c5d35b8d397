namespace Bramblemane.Game;

/// <summary>Whether one rectangle holds another; a tolerance lets the other stick out by that much.</summary>
public static class UIUtils
{
    public static bool FullyOverlaps(RectTransform thisRectTrans, RectTransform otherRectTrans, float tolerance) =>
        FullyOverlapsX(thisRectTrans, otherRectTrans, tolerance) && FullyOverlapsY(thisRectTrans, otherRectTrans, tolerance);

    public static bool FullyOverlapsX(RectTransform thisRectTrans, RectTransform otherRectTrans, float tolerance)
    {
        var (own, other, place) = Measure(thisRectTrans, otherRectTrans);
        return place.X + other.XMax - tolerance <= own.XMax && place.X + other.XMin + tolerance >= own.XMin;
    }

    /// <summary>An upper edge exactly on this one's counts as sticking out.</summary>
    public static bool FullyOverlapsY(RectTransform thisRectTrans, RectTransform otherRectTrans, float tolerance)
    {
        var (own, other, place) = Measure(thisRectTrans, otherRectTrans);
        return place.Y + other.YMax - tolerance < own.YMax && place.Y + other.YMin + tolerance >= own.YMin;
    }

    private static (Rect Own, Rect Other, Vector3 Place) Measure(RectTransform own, RectTransform other) =>
        (own.Rect, other.Rect, own.ToLocal(other.Position));
}
