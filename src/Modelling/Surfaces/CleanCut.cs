/*
 * Splits a mesh along the surfaces of a list of solids and notes for each triangle, as bits, which
 * solids it lies in. The solids are taken in turn: two rounds of refining give narrow shapes
 * points of their own, then the triangles are divided where the distance is zero. Both steps
 * append to the points and rebuild the triangle list, so point indices stay valid and later solids
 * cut the pieces that earlier ones left. New points are looked up by their edge, so triangles that
 * share an edge also share the point on it and no gap opens.
 */
namespace Bramblemane.Modelling;

/// <summary>
/// A surface whose triangles are cut where one colour ends and the next begins, so that a stripe has a clean edge however
/// few points the mesh has. Each triangle remembers which of the solids it lies in.
/// </summary>
public sealed class CleanCut
{
    /// <summary>A cut this near to a corner goes through the corner, which spares slivers.</summary>
    private const float Snap = 0.04f;

    private readonly List<Vector3> _points;
    /// <summary>
    /// Inside has bit n set once the triangle was found within the solid at index n; splitting
    /// hands the bits on to the pieces.
    /// </summary>
    private List<(int First, int Second, int Third, uint Inside)> _triangles = [];

    private CleanCut(Surface surface)
    {
        _points = [.. surface.Points];
        for (var corner = 0; corner < surface.Corners.Length; corner += 3)
        {
            _triangles.Add((surface.Corners[corner], surface.Corners[corner + 1], surface.Corners[corner + 2], 0));
        }
    }

    public Surface Surface => new([.. _points], [.. _triangles.SelectMany(triangle => (int[])[triangle.First, triangle.Second, triangle.Third])]);

    /// <summary>For each triangle the solids that it lies in, one bit each.</summary>
    public uint[] Inside => [.. _triangles.Select(triangle => triangle.Inside)];

    public static CleanCut Along(Surface surface, IReadOnlyList<Solid> solids)
    {
        var cut = new CleanCut(surface);
        for (var index = 0; index < solids.Count; index++)
        {
            // An edge split in the first round now has ends on different sides and is left alone;
            // the second round matters for the new edges drawn across triangles, such as one
            // between two new points.
            for (var round = 0; round < 2; round++)
            {
                cut.Refine(solids[index]);
            }

            // The solid at index 0 gets bit 1, the one at index 3 gets bit 8. A uint has room for
            // 32 solids.
            cut.Divide(solids[index], 1u << index);
        }

        return cut;
    }

    /// <summary>Gives edges a point of their own where something narrow crosses them that both their ends miss.</summary>
    private void Refine(Solid solid)
    {
        // Covers the points there are before refining; the triangles walked below refer to no
        // others. AsOrdered keeps each answer at its point's index.
        var isInside = _points.AsParallel().AsOrdered().Select(point => solid.Distance(point) < 0).ToArray();
        var middles = new Dictionary<(int, int), int>();
        int? MiddleOf(int from, int to)
        {
            var edge = from < to ? (from, to) : (to, from);
            // Such an edge already crosses the surface, and Divide will give it a point.
            if (isInside[from] != isInside[to])
            {
                return null;
            }

            if (!middles.TryGetValue(edge, out var point))
            {
                point = -1;
                // The middle is tried first, then the quarters; the first place on the other side
                // wins. A failure is stored as -1, so the triangle across the edge need not
                // measure again.
                foreach (var share in (ReadOnlySpan<float>)[0.5f, 0.25f, 0.75f])
                {
                    var place = Vector3.Lerp(_points[edge.Item1], _points[edge.Item2], share);
                    if (point < 0 && solid.Distance(place) < 0 != isInside[from])
                    {
                        point = _points.Count;
                        _points.Add(place);
                    }
                }

                middles.Add(edge, point);
            }

            return point < 0 ? null : point;
        }

        var refined = new List<(int, int, int, uint)>();
        foreach (var (first, second, third, inside) in _triangles)
        {
            int?[] middle = [MiddleOf(first, second), MiddleOf(second, third), MiddleOf(third, first)];
            int[] corners = [first, second, third];
            var count = middle.Count(point => point is not null);

            // Begin at the corner that makes all cases of the same number of new points alike.
            var start = count switch
            {
                1 => Array.FindIndex(middle, point => point is not null),
                2 => (Array.FindIndex(middle, point => point is null) + 1) % 3,
                _ => 0,
            };
            // With one new point it ends up on ab; with two, ca is the edge without. If only the
            // edge from second to third has one, start is 1 and a, b, c are second, third, first.
            // The order around the triangle is kept, so the pieces face as it did.
            var (a, b, c) = (corners[start], corners[(start + 1) % 3], corners[(start + 2) % 3]);
            var (ab, bc, ca) = (middle[start] ?? 0, middle[(start + 1) % 3] ?? 0, middle[(start + 2) % 3] ?? 0);
            refined.AddRange(count switch
            {
                0 => [(a, b, c, inside)],
                1 => [(a, ab, c, inside), (ab, b, c, inside)],
                2 => [(ab, b, bc, inside), (a, ab, bc, inside), (a, bc, c, inside)],
                _ => [(a, ab, ca, inside), (ab, b, bc, inside), (ca, bc, c, inside), (ab, bc, ca, inside)],
            });
        }

        _triangles = refined;
    }

    private void Divide(Solid solid, uint bit)
    {
        // Snapping changes these distances, not the points themselves. A corner set to zero counts
        // as lying on the surface.
        var distances = _points.AsParallel().AsOrdered().Select(solid.Distance).ToList();
        foreach (var (first, second, third, _) in _triangles)
        {
            // All edges are snapped before any triangle is cut, because triangles share their
            // corners' distances and must agree on where the cut runs.
            SnapEdge(distances, first, second);
            SnapEdge(distances, second, third);
            SnapEdge(distances, third, first);
        }

        var crossings = new Dictionary<(int, int), int>();
        var divided = new List<(int, int, int, uint)>();
        var side = new List<int>(4);
        foreach (var (first, second, third, inside) in _triangles)
        {
            Span<int> corners = [first, second, third];
            // Walks around the triangle once for the inner part and once for the outer. Distances
            // of -1, 1 and 1 give three points inside and four outside, hence one triangle and
            // two. A corner at zero joins both parts.
            foreach (var sign in (ReadOnlySpan<int>)[-1, 1])
            {
                side.Clear();
                for (var corner = 0; corner < 3; corner++)
                {
                    var (here, next) = (corners[corner], corners[(corner + 1) % 3]);
                    if (distances[here] * sign >= 0)
                    {
                        side.Add(here);
                    }

                    if (distances[here] * distances[next] < 0)
                    {
                        side.Add(CrossingOf(here, next));
                    }
                }

                // A triangle that only touches the edge belongs wholly to the other side.
                var isThere = false;
                foreach (var corner in corners)
                {
                    isThere |= distances[corner] * sign > 0;
                }

                // With all corners on the surface neither side would claim the triangle and it
                // would leave a hole, so it counts as outside.
                isThere |= sign > 0 && distances[first] == 0 && distances[second] == 0 && distances[third] == 0;
                // A fan from the first point: three points make one triangle, four make two.
                for (var corner = 2; corner < side.Count && isThere; corner++)
                {
                    divided.Add((side[0], side[corner - 1], side[corner], sign < 0 ? inside | bit : inside));
                }
            }
        }

        _triangles = divided;

        int CrossingOf(int from, int to)
        {
            var edge = from < to ? (from, to) : (to, from);
            if (!crossings.TryGetValue(edge, out var point))
            {
                // The distance is taken as linear along the edge: -1 and 3 put the crossing at -1
                // / -4, a quarter of the way.
                var share = distances[edge.Item1] / (distances[edge.Item1] - distances[edge.Item2]);
                crossings.Add(edge, point = _points.Count);
                _points.Add(Vector3.Lerp(_points[edge.Item1], _points[edge.Item2], share));
            }

            return point;
        }
    }

    private static void SnapEdge(List<float> distances, int from, int to)
    {
        if (distances[from] * distances[to] >= 0)
        {
            return;
        }

        // Distances of -0.01 and 0.99 give a share of 0.01, below Snap, so the first end becomes
        // zero and the edge is no longer crossed.
        var share = distances[from] / (distances[from] - distances[to]);
        if (share < Snap)
        {
            distances[from] = 0;
        }
        else if (share > 1 - Snap)
        {
            distances[to] = 0;
        }
    }
}
