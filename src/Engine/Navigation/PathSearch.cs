/*
 * Turns two points into the corners of a walkable way. Find first moves the ends onto the mesh
 * where needed and tries one straight walk. If that fails, Search runs A* over the rectangles and
 * leaves the borders to cross in _channel, PullTight turns them into _corners, and Straighten
 * writes those to the path with heights. Each step reads what the one before left in the shared
 * lists, so their order is fixed and an instance serves one call at a time. Flat points are
 * Vector2, whose Y is the world's Z.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>How much of the way to a target there is.</summary>
public enum PathKind
{
    /// <summary>
    /// The path stays empty: no usable floor was found near the start, or no allowed point in the
    /// start's part.
    /// </summary>
    None,

    /// <summary>The path ends at the reachable point nearest to the target.</summary>
    Partial,
    /// <summary>
    /// Also given when the target lay slightly beside the mesh and was replaced by the nearest
    /// point on it.
    /// </summary>
    Complete,
}

/// <summary>
/// Finds the way between two points: over rectangles first, then as short as a string pulled tight through their borders.
/// </summary>
internal sealed class PathSearch(NavigationMesh mesh)
{
    /// <summary>Points on borders keep this distance from the border's ends.</summary>
    private const float Margin = 0.01f;

    /// <summary>So many corners ahead are tried for a straight line.</summary>
    private const int LookAhead = 4;

    private readonly PriorityQueue<int, float> _open = new();
    private readonly List<WalkLink> _channel = [];
    private readonly List<Corner> _corners = [];
    /// <summary>
    /// Indexed by node number and kept between searches; only the first _nodeCount entries belong
    /// to the current one.
    /// </summary>
    private Node[] _nodes = new Node[1024];
    private int _nodeCount;

    /// <summary>Fills <paramref name="path"/> with the corners of the way, both ends included.</summary>
    public PathKind Find(Vector3 from, Vector3 to, int size, int areas, List<Vector3> path)
    {
        // A target up to this far beside the mesh stands for the nearest point on it.
        const float Beside = 1;
        path.Clear();
        mesh.FindParts(size);
        var start = mesh.SpotAt(from, size);
        if (start.IsNowhere)
        {
            if (!mesh.TryFindNearest(from, Beside, size, areas, out from))
            {
                return PathKind.None;
            }

            start = mesh.SpotAt(from, size);
        }

        var part = RectangleAt(start, size).Part;
        var end = mesh.SpotAt(to, size);
        if (end.IsNowhere && mesh.TryFindNearest(to, Beside, size, areas, out var beside))
        {
            to = beside;
            end = mesh.SpotAt(to, size);
        }

        var kind = PathKind.Complete;
        // The order of the tests matters: RectangleAt needs a floor, so IsNowhere comes first. The
        // last test catches a target in the same part whose own area is not among the allowed
        // ones.
        if (end.IsNowhere || RectangleAt(end, size).Part != part || !end.Floor!.IsOpen(end.Index, size, areas))
        {
            kind = PathKind.Partial;
            if (!TryFindNearestOfPart(ref to, size, areas, part))
            {
                return PathKind.None;
            }

            end = mesh.SpotAt(to, size);
        }

        var goal = new Vector2(to.X, to.Z);
        // The goal holds no height, so a straight walk may arrive at the right X and Z but on
        // another floor; comparing the last spot with the end rules that out.
        if (mesh.TryWalkStraight(start, new Vector2(from.X, from.Z), goal, size, areas, out var last, out _) && last == end)
        {
            path.Add(from);
            path.Add(to);
            return kind;
        }

        var found = Search(start, new Vector2(from.X, from.Z), end, ref goal, size, areas);
        // Search has moved the goal into the nearest rectangle it reached, so the end spot must be
        // rebuilt on that rectangle's floor to match.
        if (found.IsNearest)
        {
            kind = PathKind.Partial;
            var floor = found.Rectangle.Floor;
            end = new WalkSpot(floor, WalkFloor.CellOf(goal.X), WalkFloor.CellOf(goal.Y));
        }

        PullTight(new Vector2(from.X, from.Z), goal);
        Straighten(start, end, size, areas, path);
        return kind;
    }

    /// <summary>
    /// Cells store rectangle numbers counted from 1, with 0 for none, hence the - 1. The spot must
    /// have a floor and lie in a rectangle for this size.
    /// </summary>
    private static ref WalkRectangle RectangleAt(WalkSpot spot, int size) =>
        ref spot.Floor!.Tile.Sets[size][spot.Floor.Rectangles[size][spot.Index] - 1];

    private bool TryFindNearestOfPart(ref Vector3 to, int size, int areas, int part)
    {
        // Widens the search step by step, 8, 24, 72, 216, 648 and 1944, so that a near point is
        // found without looking through the whole mesh.
        for (var within = 8f; within < 4000; within *= 3)
        {
            if (mesh.TryFindNearest(to, within, size, areas, out var nearest, part))
            {
                to = nearest;
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Leaves the borders to cross in the channel. When the areas allowed keep the target out of reach, the way leads to
    /// the nearest point that was reached, and <paramref name="goal"/> moves there.
    /// </summary>
    private (bool IsNearest, WalkRectangle Rectangle) Search(WalkSpot start, Vector2 from, WalkSpot end, ref Vector2 goal, int size, int areas)
    {
        var startSet = start.Floor!.Tile.Sets[size];
        var endSet = end.Floor!.Tile.Sets[size];
        var startIndex = start.Floor.Rectangles[size][start.Index] - 1;
        var endIndex = end.Floor.Rectangles[size][end.Index] - 1;
        _open.Clear();
        _nodeCount = 0;
        // The start becomes node 0. Its parent of -1 later ends the walk back, and its empty link
        // is never put into the channel.
        Reach(startSet, startIndex, -1, default, 0, from, goal);
        var found = -1;
        var nearest = 0;
        var nearestAway = float.MaxValue;
        while (_open.TryDequeue(out var number, out _))
        {
            ref var node = ref _nodes[number];
            // A rectangle reached again more cheaply is queued a second time while its old entry
            // stays, so entries of closed nodes have to be skipped.
            if (node.IsClosed)
            {
                continue;
            }

            node.IsClosed = true;
            if (node.Set == endSet && node.Index == endIndex)
            {
                found = number;
                break;
            }

            // Remembers the closed rectangle that comes closest to the goal, as the fallback if
            // the queue runs empty before the end is reached.
            var away = Vector2.DistanceSquared(NearestWithin(node.Set[node.Index], goal), goal);
            if (away < nearestAway)
            {
                (nearest, nearestAway) = (number, away);
            }

            Expand(number, goal, areas);
        }

        var last = found < 0 ? nearest : found;
        if (found < 0)
        {
            goal = NearestWithin(_nodes[nearest].Set[_nodes[nearest].Index], goal);
        }

        _channel.Clear();
        // Follows the parents from the last node to the start, which gives the borders backwards.
        // A way through four rectangles leaves three links.
        for (var number = last; _nodes[number].Parent >= 0; number = _nodes[number].Parent)
        {
            _channel.Add(_nodes[number].Link);
        }

        _channel.Reverse();
        // Reached belongs to the mesh's sets, not to this search, and its numbers mean nothing to
        // the next one. Only the entries touched here are reset; one left over would pass for a
        // rectangle already reached.
        for (var number = 0; number < _nodeCount; number++)
        {
            _nodes[number].Set.Reached[_nodes[number].Index] = 0;
        }

        return (found < 0, _nodes[last].Set[_nodes[last].Index]);
    }

    private static Vector2 NearestWithin(in WalkRectangle rectangle, Vector2 point) => Vector2.Clamp(
        point,
        (new Vector2(rectangle.StartX, rectangle.StartZ) * WalkFloor.CellSize) + new Vector2(Margin),
        (new Vector2(rectangle.EndX, rectangle.EndZ) * WalkFloor.CellSize) - new Vector2(Margin));

    private void Expand(int number, Vector2 goal, int areas)
    {
        // Copied before the loop because Reach may replace the _nodes array and overwrites whole
        // nodes.
        var (set, point, cost) = (_nodes[number].Set, _nodes[number].Point, _nodes[number].Cost);
        foreach (ref readonly var link in set.LinksOf(set[_nodes[number].Index]))
        {
            // A rectangle's Area is a single bit: area 1 gives 1, area 2 gives 2, area 3 gives 4.
            // It may be entered only if that bit is set in the allowed areas.
            if ((areas & link.Set[link.Index].Area) == 0)
            {
                continue;
            }

            var crossing = Cross(link, point, goal);
            var newCost = cost + Vector2.Distance(point, crossing);
            var reached = link.Set.Reached[link.Index] - 1;
            // Stored numbers count from 1, so below 0 means not reached yet. A closed rectangle
            // keeps its way, and gains under 1e-4 are ignored as not worth another queue entry.
            if (reached < 0 || (!_nodes[reached].IsClosed && newCost < _nodes[reached].Cost - 1e-4f))
            {
                Reach(link.Set, link.Index, number, link, newCost, crossing, goal);
            }
        }
    }

    /// <summary>Where a straight way to the goal, mirrored if need be, would cross the border.</summary>
    private static Vector2 Cross(in WalkLink link, Vector2 from, Vector2 goal)
    {
        var line = link.Line * WalkFloor.CellSize;
        // Math.Clamp throws if low exceeds high, so even a border one cell long must be wider than
        // two margins.
        var low = (link.Start * WalkFloor.CellSize) + Margin;
        var high = (link.End * WalkFloor.CellSize) - Margin;
        var isAcross = link.Side is WalkSide.Left or WalkSide.Right;
        var (near, far) = isAcross ? (line - from.X, line - goal.X) : (line - from.Y, line - goal.Y);
        (near, far) = (MathF.Abs(near), MathF.Abs(far));
        // With from at X 0, the line at 2 and the goal at 6, near is 2 and far is 4, so the
        // crossing lies a third of the way along the other axis. Absolute distances treat a goal
        // on the near side as if mirrored across the line. If both points lie on the line, 0
        // avoids dividing zero by zero.
        var share = near + far < 1e-6f ? 0 : near / (near + far);
        return isAcross
            ? new Vector2(line, Math.Clamp(from.Y + ((goal.Y - from.Y) * share), low, high))
            : new Vector2(Math.Clamp(from.X + ((goal.X - from.X) * share), low, high), line);
    }

    private void Reach(RectangleSet set, int index, int parent, in WalkLink link, float cost, Vector2 point, Vector2 goal)
    {
        ref var reached = ref set.Reached[index];
        if (reached == 0)
        {
            if (_nodeCount == _nodes.Length)
            {
                Array.Resize(ref _nodes, _nodeCount * 2);
            }

            reached = ++_nodeCount;
        }

        // A cheaper way reuses the same slot, so older queue entries with this number lead to the
        // newest data.
        _nodes[reached - 1] = new Node { Set = set, Index = index, Parent = parent, Link = link, Cost = cost, Point = point };
        _open.Enqueue(reached - 1, cost + Vector2.Distance(point, goal));
    }

    /// <summary>Finds the corners around which the shortest way through the channel bends.</summary>
    private void PullTight(Vector2 start, Vector2 goal)
    {
        _corners.Clear();
        _corners.Add(new Corner(start, -1));
        var (apex, left, right) = (start, start, start);
        var (leftBorder, rightBorder) = (-1, -1);
        // The extra round after the last border treats the goal as a border without width, which
        // forces any bend still pending.
        for (var border = 0; border <= _channel.Count; border++)
        {
            var (nextLeft, nextRight) = border == _channel.Count ? (goal, goal) : EndsOf(_channel[border]);
            // The next right end lies on or inside the right side, so the funnel may narrow. From
            // apex (0, 0) with right (2, 0) and left (2, 1), a next right end of (4, 3) gives 6
            // here but 2 against the left side: it has crossed over, and the way bends at (2, 1).
            if (Turn(apex, right, nextRight) >= 0)
            {
                if (apex == right || Turn(apex, left, nextRight) < 0)
                {
                    (right, rightBorder) = (nextRight, border);
                }
                else
                {
                    // The right side has crossed the left one: the way bends around the left corner.
                    _corners.Add(new Corner(left, leftBorder));
                    (apex, right, rightBorder, border) = (left, left, leftBorder, leftBorder);
                    // The border index was set back to that of the new apex, so the left end read
                    // above is outdated; the scan resumes one border after the apex.
                    continue;
                }
            }

            if (Turn(apex, left, nextLeft) <= 0)
            {
                if (apex == left || Turn(apex, right, nextLeft) > 0)
                {
                    (left, leftBorder) = (nextLeft, border);
                }
                else
                {
                    _corners.Add(new Corner(right, rightBorder));
                    (apex, left, leftBorder, border) = (right, right, rightBorder, rightBorder);
                }
            }
        }

        if (_corners[^1].Point != goal)
        {
            _corners.Add(new Corner(goal, _channel.Count));
        }

        // Above 0 when c lies to the left of the way from a to b.
        static float Turn(Vector2 a, Vector2 b, Vector2 c) => ((b.X - a.X) * (c.Y - a.Y)) - ((b.Y - a.Y) * (c.X - a.X));
    }

    /// <summary>The ends of a border as seen by somebody who crosses it.</summary>
    private static (Vector2 Left, Vector2 Right) EndsOf(in WalkLink link)
    {
        // Left and right must agree with the sign of Turn. Somebody leaving by the right side
        // heads for greater X and has greater Z on the left.
        var line = link.Line * WalkFloor.CellSize;
        var low = (link.Start * WalkFloor.CellSize) + Margin;
        var high = (link.End * WalkFloor.CellSize) - Margin;
        return link.Side switch
        {
            WalkSide.Right => (new Vector2(line, high), new Vector2(line, low)),
            WalkSide.Left => (new Vector2(line, low), new Vector2(line, high)),
            WalkSide.Far => (new Vector2(low, line), new Vector2(high, line)),
            _ => (new Vector2(high, line), new Vector2(low, line)),
        };
    }

    /// <summary>Drops corners that a straight line makes needless, and gives the others their heights.</summary>
    private void Straighten(WalkSpot start, WalkSpot end, int size, int areas, List<Vector3> path)
    {
        var spot = start;
        var current = 0;
        Add(start, _corners[0].Point);
        while (current < _corners.Count - 1)
        {
            var next = current + 1;
            // Tries the farthest corner first. If the one three ahead can be walked to, the two
            // between are dropped; if no line passes, the way still moves on by one corner, since
            // the channel leads there.
            for (var ahead = Math.Min(_corners.Count - 1, current + LookAhead); ahead > current; ahead--)
            {
                if (mesh.TryWalkStraight(spot, _corners[current].Point, _corners[ahead].Point, size, areas, out _, out _))
                {
                    next = ahead;
                    break;
                }
            }

            current = next;
            // The goal's corner has no link in the channel, so its spot comes from the caller.
            spot = current == _corners.Count - 1 ? end : SpotOf(_corners[current]);
            Add(spot, _corners[current].Point);
        }

        void Add(WalkSpot at, Vector2 point) => path.Add(new Vector3(point.X, NavigationMesh.HeightAt(at.Floor!, point.X, point.Y), point.Y));
    }

    /// <summary>A corner lies on a border; its cell is the one behind, not whichever rounding picks.</summary>
    private WalkSpot SpotOf(Corner corner)
    {
        var link = _channel[corner.Border];
        ref var rectangle = ref link.Set[link.Index];
        return new WalkSpot(
            rectangle.Floor,
            Math.Clamp(WalkFloor.CellOf(corner.Point.X), rectangle.StartX, rectangle.EndX - 1),
            Math.Clamp(WalkFloor.CellOf(corner.Point.Y), rectangle.StartZ, rectangle.EndZ - 1));
    }

    /// <summary>
    /// Border is an index into _channel, except for the start with -1 and the goal with the
    /// channel's count; neither may be given to SpotOf.
    /// </summary>
    private readonly record struct Corner(Vector2 Point, int Border);

    private struct Node
    {
        public RectangleSet Set;
        public int Index;
        /// <summary>
        /// Parent is a node number and Link the border crossed from that node; Cost is the length
        /// walked up to Point, where the way enters this rectangle.
        /// </summary>
        public int Parent;
        public WalkLink Link;
        public float Cost;
        public Vector2 Point;
        public bool IsClosed;
    }
}
