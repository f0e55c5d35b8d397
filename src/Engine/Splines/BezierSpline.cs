/*
 * Evaluates and edits a chain of curves in which neighbours share an anchor. GetPoint and
 * GetVelocity let FindCurve turn a place on the whole path into four points and a share of one
 * curve, then bring the result into world space through the Transform. Edits change the stored
 * local points, then EnforceMode restores the chosen relation around an anchor and CloseLoop ties
 * the ends of a closed path. OnWake brings both arrays to matching lengths, which the index
 * arithmetic elsewhere relies on.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// A path of joined curves for things that travel: anchors 0, 3, 6 … lie on it, the points between them shape it. Places on
/// the whole path are given by a number from 0 to 1.
/// </summary>
public sealed class BezierSpline : Component, IChecksContent
{
    private const float Tiny = 0.00001f;
    private const int Steps = 10;

    [Authored]
    private Vector3[] _points = [Vector3.UnitX, new(2, 0, 0), new(3, 0, 0), new(4, 0, 0)];

    /// <summary>
    /// One entry for each anchor, so one more than there are curves.
    /// </summary>
    [Authored]
    private BezierControlPointMode[] _modes = [BezierControlPointMode.Free, BezierControlPointMode.Free];

    [Authored]
    private float _approximateLength;

    [Authored]
    public Rgba Color { get; set; } = Rgba.White;

    /// <summary>The path is closed: its last anchor lies on its first.</summary>
    [Authored]
    public bool Loop { get; set; }

    /// <summary>In world units, as last measured.</summary>
    public float ApproximateLength
    {
        get
        {
            // A length near zero counts as not yet measured, so a path without extent is measured
            // again at each read.
            if (MathF.Abs(_approximateLength) < Tiny)
            {
                Measure();
            }

            return _approximateLength;
        }
    }

    public int CurveCount => (_points.Length - 1) / 3;

    public int ControlPointCount => _points.Length;

    /// <summary>
    /// The first curve takes four points; each further one shares an anchor and adds three.
    /// </summary>
    private bool HasWholeCurves => _points.Length >= 4 && _points.Length % 3 == 1;

    public Vector3 GetPoint(float t)
    {
        var (first, local) = FindCurve(t);
        return Transform.ToWorld(Bezier.GetPoint(_points[first], _points[first + 1], _points[first + 2], _points[first + 3], local));
    }

    public Vector3 GetVelocity(float t)
    {
        var (first, local) = FindCurve(t);
        var derivative = Bezier.GetFirstDerivative(_points[first], _points[first + 1], _points[first + 2], _points[first + 3], local);
        // ToWorld also adds the object's position, which has no part in a velocity; taking it off
        // leaves the turn and the scale.
        return Transform.ToWorld(derivative) - Transform.Position;
    }

    /// <summary>The unit vector along the path, or zero where it stands still.</summary>
    public Vector3 GetDirection(float t) => Normalize(GetVelocity(t));

    public Vector3 GetClosestPoint(Vector3 position) => GetPoint(ClosestTimeOnSpline(position));

    public float ClosestTimeOnSpline(Vector3 position)
    {
        var t = ClosestTimeOnSpline(position, 0, 1, Steps);
        // The widths are 1, 1/9, 1/81 and 1/729. Tries lie 0.2 widths apart, so the next window,
        // 1/9 width to either side, still reaches past the midpoint to the neighbouring tries. The
        // overload clamps windows that stick out of the path.
        for (var width = 1f; width > 0.001f; width /= 9)
        {
            t = ClosestTimeOnSpline(position, t - width, t + width, Steps);
        }

        return t;
    }

    /// <summary>The best of so many places from the start on; the end itself is not tried.</summary>
    public float ClosestTimeOnSpline(Vector3 position, float startTime, float endTime, int steps)
    {
        startTime = Math.Clamp(startTime, 0, 1);
        endTime = Math.Clamp(endTime, 0, 1);
        var (best, nearest) = (0f, float.MaxValue);
        for (var step = 0; step < steps; step++)
        {
            var t = startTime + (step * (endTime - startTime) / steps);
            var distance = Vector3.DistanceSquared(GetPoint(t), position);
            // Of equally near places the earliest wins.
            if (distance < nearest)
            {
                (best, nearest) = (t, distance);
            }
        }

        return best;
    }

    public Vector3 GetControlPoint(int index) => _points[index];

    /// <summary>Moved with the object, but neither turned nor scaled.</summary>
    public Vector3 GetControlPointWorld(int index) => Transform.Position + _points[index];

    /// <summary>
    /// Control points share the entry of the anchor beside them: indices 2, 3 and 4 all give 1.
    /// </summary>
    public BezierControlPointMode GetControlPointMode(int index) => _modes[(index + 1) / 3];

    /// <summary>Moves a point in the object's own space; an anchor takes the points that shape it along.</summary>
    public void SetControlPoint(int index, Vector3 point)
    {
        if (index % 3 == 0)
        {
            // This must come before the anchor is written, since the shift is measured from its
            // old place.
            MoveNeighbours(index, point);
        }

        _points[index] = point;
        EnforceMode(index);
        Measure();
    }

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        var anchor = (index + 1) / 3;
        _modes[anchor] = mode;
        if (Loop && (anchor == 0 || anchor == _modes.Length - 1))
        {
            // The two ends of a closed path are one joint, so they must not differ in mode.
            _modes[0] = _modes[^1] = mode;
        }

        EnforceMode(index);
    }

    public void AddCurve()
    {
        var (end, direction) = (_points[^1], Transform.DirectionToLocal(GetDirection(1)));
        _points = [.. _points, end + direction, end + (direction * 2), end + (direction * 3)];
        _modes = [.. _modes, _modes[^1]];
        // The old end is now an inner joint, index 3 when 4 points became 7. Given an anchor's
        // index, EnforceMode keeps the point before it, so the new curve adapts to the old one.
        EnforceMode(_points.Length - 4);
        CloseLoop();
    }

    public void RemoveCurve()
    {
        if (_points.Length <= 4)
        {
            EngineLog.Error("Can't remove the last spline points.", this);
            return;
        }

        _points = _points[..^3];
        _modes = _modes[..^1];
        _modes[^1] = BezierControlPointMode.Free;
        EnforceMode(_points.Length - 4);
        CloseLoop();
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (!HasWholeCurves)
        {
            report("points", $"a spline needs 4, 7, 10 ... points, not {_points.Length}");
        }
    }

    protected internal override void OnWake()
    {
        if (!HasWholeCurves)
        {
            // Four copies of the last point, or of zero if there is none, make sure of one curve;
            // the cut then drops what exceeds whole curves. 5 points grow to 9 and are cut to 7.
            _points = [.. _points, .. Enumerable.Repeat(_points.LastOrDefault(), 4)];
            _points = _points[..(_points.Length - ((_points.Length - 1) % 3))];
        }

        if (_modes.Length != CurveCount + 1)
        {
            // Surplus modes are dropped and new ones start as Free, the enum's zero value.
            Array.Resize(ref _modes, CurveCount + 1);
        }
    }

    private static Vector3 Normalize(Vector3 vector) => vector.Length() <= Tiny ? Vector3.Zero : Vector3.Normalize(vector);

    private (int First, float Local) FindCurve(float t)
    {
        if (t >= 1)
        {
            // The end belongs to the last curve; the arithmetic below would give a curve past it
            // and read outside the array.
            return (_points.Length - 4, 1);
        }

        // With 7 points, 0.75 becomes 1.5: the second curve, from point 3, half way along.
        var place = Math.Max(0, t) * CurveCount;
        var curve = (int)place;
        return (curve * 3, place - curve);
    }

    private void Measure()
    {
        // Adds up straight chords between points in world space, so the object's scale counts.
        _approximateLength = 0;
        var last = GetPoint(0);
        for (var step = 1; step < 100; step++)
        {
            var next = GetPoint(step / 100f);
            _approximateLength += Vector3.Distance(last, next);
            last = next;
        }
    }

    private void MoveNeighbours(int anchor, Vector3 point)
    {
        var moved = point - _points[anchor];
        var last = _points.Length - 1;
        if (Loop && (anchor == 0 || anchor == last))
        {
            _points[0] = _points[last] = point;
            _points[1] += moved;
            _points[last - 1] += moved;
            return;
        }

        if (anchor > 0)
        {
            _points[anchor - 1] += moved;
        }

        if (anchor < last)
        {
            _points[anchor + 1] += moved;
        }
    }

    private void EnforceMode(int index)
    {
        var anchor = (index + 1) / 3;
        var mode = _modes[anchor];
        // At the ends of an open path there is no second control point to adjust.
        if (mode == BezierControlPointMode.Free || (!Loop && (anchor == 0 || anchor == _modes.Length - 1)))
        {
            return;
        }

        var middle = anchor * 3;
        // On a closed path the first and last points coincide, so the neighbour across the seam is
        // the second to last point or point 1.
        var before = middle == 0 ? _points.Length - 2 : middle - 1;
        var after = middle == _points.Length - 1 ? 1 : middle + 1;
        // The side that was just edited stays and the opposite one follows; for the anchor itself
        // the side before it stays.
        var (kept, enforced) = index <= middle ? (before, after) : (after, before);
        var tangent = _points[middle] - _points[kept];
        if (mode == BezierControlPointMode.Aligned)
        {
            // Aligned keeps the enforced point's own distance. With the anchor at x 3, the kept
            // point at 2 and the other 2 away, it lands at 5; Mirrored puts it at 4.
            tangent = Normalize(tangent) * Vector3.Distance(_points[middle], _points[enforced]);
        }

        _points[enforced] = _points[middle] + tangent;
    }

    private void CloseLoop()
    {
        if (!Loop)
        {
            return;
        }

        _points[^1] = _points[0];
        _modes[^1] = _modes[0];
        // Keeps the second to last point and adjusts point 1, so the start follows the end.
        EnforceMode(0);
    }
}
