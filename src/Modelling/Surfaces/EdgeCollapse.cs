/*
 * Folds the edges of a mesh, cheapest first, until few enough points are left. Every point starts
 * with the summed plane errors of its triangles, every edge is queued at its cost, and each
 * accepted fold merges two points and queues the edges around the merged one anew. Outdated
 * entries stay in the queue and are recognised by the versions of their ends when they come up.
 * Points and triangles are only marked as gone, so indices hold throughout, and the rest is packed
 * together at the end.
 */
namespace Bramblemane.Modelling;

/// <summary>
/// Reduces a closed surface to a number of points by folding the least noticeable edges, so that every level of detail
/// comes from the same skin.
/// </summary>
public sealed class EdgeCollapse
{
    private readonly Vector3[] _points;
    private readonly Quadric[] _errors;
    private readonly int[] _corners;
    /// <summary>
    /// May still list triangles that are gone, since a fold tidies only the list of the kept point;
    /// readers check _isTriangleGone.
    /// </summary>
    private readonly List<int>[] _trianglesOf;
    private readonly bool[] _isGone;
    private readonly bool[] _isTriangleGone;
    /// <summary>
    /// Counts the folds that a point has taken in. A queued fold is valid only while both its ends
    /// have the version it was queued with.
    /// </summary>
    private readonly int[] _version;
    private readonly PriorityQueue<Fold, double> _folds = new();
    /// <summary>
    /// Working sets, kept to spare allocations; whoever uses them clears them first.
    /// </summary>
    private readonly HashSet<int> _neighbours = [];
    private readonly HashSet<int> _shared = [];

    private EdgeCollapse(Surface surface)
    {
        _points = [.. surface.Points];
        _corners = [.. surface.Corners];
        _errors = new Quadric[_points.Length];
        _isGone = new bool[_points.Length];
        _version = new int[_points.Length];
        _isTriangleGone = new bool[surface.TriangleCount];
        _trianglesOf = new List<int>[_points.Length];
        for (var point = 0; point < _points.Length; point++)
        {
            _trianglesOf[point] = new List<int>(8);
        }

        for (var triangle = 0; triangle < surface.TriangleCount; triangle++)
        {
            var (first, second, third) = (_corners[triangle * 3], _corners[(triangle * 3) + 1], _corners[(triangle * 3) + 2]);
            var error = Quadric.OfTriangle(_points[first], _points[second], _points[third]);
            foreach (var point in (ReadOnlySpan<int>)[first, second, third])
            {
                _trianglesOf[point].Add(triangle);
                // Each corner takes the whole error of the triangle, so a point starts with the
                // planes of all triangles around it.
                _errors[point] += error;
            }
        }
    }

    /// <summary>
    /// Returns the given surface itself if it is small enough already. The result can keep more
    /// points than asked for when no acceptable fold is left.
    /// </summary>
    public static Surface Reduce(Surface surface, int pointCount)
    {
        if (surface.Points.Length <= pointCount)
        {
            return surface;
        }

        var work = new EdgeCollapse(surface);
        work.FoldUntil(pointCount);
        return work.Collect();
    }

    private void FoldUntil(int pointCount)
    {
        for (var corner = 0; corner < _corners.Length; corner++)
        {
            var next = corner % 3 == 2 ? corner - 2 : corner + 1;
            // In a closed surface the two triangles beside an edge run along it in opposite
            // directions, so this test queues each edge once.
            if (_corners[corner] < _corners[next])
            {
                Consider(_corners[corner], _corners[next]);
            }
        }

        var left = _points.Length;
        while (left > pointCount && _folds.TryDequeue(out var fold, out _))
        {
            // Either end may have moved or vanished since the fold was queued, which makes its
            // cost and place wrong. A fresh entry was queued when the point changed.
            var isStale = _isGone[fold.Kept] || _isGone[fold.Dropped]
                || _version[fold.Kept] != fold.KeptVersion || _version[fold.Dropped] != fold.DroppedVersion;
            // Checked only now, because folds nearby can change the surroundings without changing
            // the versions of these ends. A refused fold is dropped; its edge returns only when
            // one of its ends takes in another point.
            if (!isStale && KeepsShape(fold) && KeepsSkinClosed(fold))
            {
                Apply(fold);
                left--;
            }
        }
    }

    /// <summary>
    /// Queues the fold of an edge at the cheapest of three places: its middle or either end. On a
    /// tie the middle stays, as on a flat area where all three cost nothing.
    /// </summary>
    private void Consider(int kept, int dropped)
    {
        var error = _errors[kept] + _errors[dropped];
        var place = (_points[kept] + _points[dropped]) / 2;
        var least = error.At(place);
        foreach (var candidate in (ReadOnlySpan<Vector3>)[_points[kept], _points[dropped]])
        {
            if (error.At(candidate) < least)
            {
                least = error.At(candidate);
                place = candidate;
            }
        }

        // Flat areas would fold into slivers if only the shape counted, so length costs a little.
        double length = Vector3.DistanceSquared(_points[kept], _points[dropped]);
        // The length here is already squared: an edge 0.1 long has 0.01 and pays 3e-7 and 1e-11 on
        // top of its error. Max keeps rounding from making the error negative.
        _folds.Enqueue(
            new Fold(kept, dropped, _version[kept], _version[dropped], place),
            Math.Max(least, 0) + (length * length * 3e-3) + (length * 1e-9));
    }

    /// <summary>No triangle may turn over.</summary>
    private bool KeepsShape(Fold fold)
    {
        foreach (var moved in (ReadOnlySpan<int>)[fold.Kept, fold.Dropped])
        {
            foreach (var triangle in _trianglesOf[moved])
            {
                // A triangle with both ends vanishes in the fold, so its direction does not
                // matter.
                if (_isTriangleGone[triangle] || (Has(triangle, fold.Kept) && Has(triangle, fold.Dropped)))
                {
                    continue;
                }

                // No corner has the index -1, so this is the normal with all points where they
                // are.
                var before = Normal(triangle, -1, default);
                var after = Normal(triangle, moved, fold.Place);
                // Stricter than turning over: 0.2 is the cosine of about 78 degrees, and a
                // triangle may not tilt further in one fold.
                if (Vector3.Dot(before, after) < 0.2f * before.Length() * after.Length())
                {
                    return false;
                }
            }
        }

        return true;
    }

    /// <summary>Both ends must share exactly the two points beside the edge, or the skin would pinch together.</summary>
    private bool KeepsSkinClosed(Fold fold)
    {
        _neighbours.Clear();
        _shared.Clear();
        foreach (var triangle in _trianglesOf[fold.Kept])
        {
            for (var corner = triangle * 3; corner < (triangle * 3) + 3 && !_isTriangleGone[triangle]; corner++)
            {
                _neighbours.Add(_corners[corner]);
            }
        }

        foreach (var triangle in _trianglesOf[fold.Dropped])
        {
            for (var corner = triangle * 3; corner < (triangle * 3) + 3 && !_isTriangleGone[triangle]; corner++)
            {
                var point = _corners[corner];
                if (point != fold.Kept && point != fold.Dropped && _neighbours.Contains(point))
                {
                    _shared.Add(point);
                }
            }
        }

        // The two are the far corners of the triangles beside the edge. With a third, the fold
        // would lay two separate edges onto one, and more than two triangles would meet there.
        return _shared.Count == 2;
    }

    private void Apply(Fold fold)
    {
        _points[fold.Kept] = fold.Place;
        // The merged point remembers the planes of everything folded into it, so errors add up
        // against the first shape and not the last step.
        _errors[fold.Kept] += _errors[fold.Dropped];
        _isGone[fold.Dropped] = true;
        foreach (var triangle in _trianglesOf[fold.Dropped])
        {
            if (_isTriangleGone[triangle])
            {
                continue;
            }

            // Both ends are now the same point, so this triangle has shrunk to a line.
            if (Has(triangle, fold.Kept))
            {
                _isTriangleGone[triangle] = true;
                continue;
            }

            _corners[Array.IndexOf(_corners, fold.Dropped, triangle * 3, 3)] = fold.Kept;
            _trianglesOf[fold.Kept].Add(triangle);
        }

        _trianglesOf[fold.Kept].RemoveAll(triangle => _isTriangleGone[triangle]);
        // Must come before Consider, which stores the version; otherwise the new folds would be
        // stale at once and the old ones still valid.
        _version[fold.Kept]++;
        _neighbours.Clear();
        foreach (var triangle in _trianglesOf[fold.Kept])
        {
            for (var corner = triangle * 3; corner < (triangle * 3) + 3; corner++)
            {
                // Two triangles share each neighbour, and Add is true only the first time, so each
                // edge is queued once.
                if (_corners[corner] != fold.Kept && _neighbours.Add(_corners[corner]))
                {
                    Consider(fold.Kept, _corners[corner]);
                }
            }
        }
    }

    private bool Has(int triangle, int point) => Array.IndexOf(_corners, point, triangle * 3, 3) >= 0;

    /// <summary>
    /// The normal as it would be with the point moved to the place given; its length is twice the
    /// area of the triangle.
    /// </summary>
    private Vector3 Normal(int triangle, int moved, Vector3 place)
    {
        Vector3 At(int corner) => _corners[corner] == moved ? place : _points[_corners[corner]];
        var first = At(triangle * 3);
        return Vector3.Cross(At((triangle * 3) + 1) - first, At((triangle * 3) + 2) - first);
    }

    private Surface Collect()
    {
        // Entries of gone points stay zero but are not read: Apply pointed every remaining
        // triangle at the kept point.
        var newIndex = new int[_points.Length];
        var points = new List<Vector3>();
        for (var point = 0; point < _points.Length; point++)
        {
            if (!_isGone[point])
            {
                newIndex[point] = points.Count;
                points.Add(_points[point]);
            }
        }

        var corners = new List<int>();
        for (var corner = 0; corner < _corners.Length; corner++)
        {
            if (!_isTriangleGone[corner / 3])
            {
                corners.Add(newIndex[_corners[corner]]);
            }
        }

        return new Surface([.. points], [.. corners]);
    }

    private readonly record struct Fold(int Kept, int Dropped, int KeptVersion, int DroppedVersion, Vector3 Place);

    /// <summary>The sum of squared distances to planes, as a function of the place.</summary>
    private readonly record struct Quadric(
        double Xx, double Xy, double Xz, double Xw, double Yy, double Yz, double Yw, double Zz, double Zw, double Ww)
    {
        public static Quadric operator +(Quadric one, Quadric other) => new(
            one.Xx + other.Xx, one.Xy + other.Xy, one.Xz + other.Xz, one.Xw + other.Xw, one.Yy + other.Yy,
            one.Yz + other.Yz, one.Yw + other.Yw, one.Zz + other.Zz, one.Zw + other.Zw, one.Ww + other.Ww);

        public static Quadric OfTriangle(Vector3 first, Vector3 second, Vector3 third)
        {
            var normal = Vector3.Cross(second - first, third - first);
            var area = normal.Length();
            // Without an area there is no direction to divide out, so such a triangle adds no
            // error.
            if (area < 1e-12f)
            {
                return default;
            }

            normal /= area;
            // The plane is where x, y, z times the place plus w is zero. For a triangle in y = 2
            // that faces up, w is -2, and At gives 9 times the weight for a place at y = 5.
            // Weighting by area lets large faces count for more than small ones.
            double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, first);
            return new Quadric(
                x * x * area, x * y * area, x * z * area, x * w * area, y * y * area,
                y * z * area, y * w * area, z * z * area, z * w * area, w * w * area);
        }

        public double At(Vector3 place)
        {
            double x = place.X, y = place.Y, z = place.Z;
            return (Xx * x * x) + (2 * Xy * x * y) + (2 * Xz * x * z) + (2 * Xw * x)
                + (Yy * y * y) + (2 * Yz * y * z) + (2 * Yw * y) + (Zz * z * z) + (2 * Zw * z) + Ww;
        }
    }
}
