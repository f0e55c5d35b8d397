using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>Cells of one floor and area among which a walker goes straight from any to any.</summary>
internal struct WalkRectangle
{
    /// <summary>The cells from here up to, but without, <see cref="EndX"/> and <see cref="EndZ"/>.</summary>
    public int StartX;
    public int StartZ;
    public int EndX;
    public int EndZ;
    public WalkFloor Floor;

    /// <summary>The bit of its area.</summary>
    public int Area;

    /// <summary>Two rectangles can be reached from each other exactly when their parts are the same.</summary>
    public int Part;
    public int FirstLink;
    public int LinkCount;
}

internal enum WalkSide : byte
{
    Left,
    Right,
    Near,
    Far,
}

/// <summary>The piece of a rectangle's side across which another rectangle begins.</summary>
internal struct WalkLink
{
    public RectangleSet Set;
    public int Index;

    /// <summary>The side's place, counted in cells along the axis it crosses.</summary>
    public int Line;
    public int Start;
    public int End;
    public WalkSide Side;
}

/// <summary>The rectangles of a tile for one size of walker.</summary>
internal sealed class RectangleSet
{
    /// <summary>Largest rectangles first: big open ones make short searches, the rest fills what is left.</summary>
    private static readonly int[] ShortestSides = [16, 1];

    private WalkRectangle[] _rectangles = new WalkRectangle[32];
    private WalkLink[] _links = new WalkLink[128];

    public int Count { get; private set; }

    public int LinkCount { get; private set; }

    /// <summary>For the path search: the number, counted from 1, of the step that reached each rectangle.</summary>
    public int[] Reached { get; private set; } = new int[32];

    public ref WalkRectangle this[int index] => ref _rectangles[index];

    public ReadOnlySpan<WalkLink> LinksOf(in WalkRectangle rectangle) =>
        _links.AsSpan(rectangle.FirstLink, rectangle.LinkCount);

    /// <summary>Cuts the cells with enough room for a walker of <paramref name="size"/> into rectangles.</summary>
    public void Cut(WalkTile tile, int size, int neededRoom)
    {
        // The area of each cell that belongs to no rectangle yet, 0 where there is none or nobody fits.
        Span<byte> free = stackalloc byte[WalkFloor.CellCount];
        Count = 0;
        foreach (var floor in tile.Floors)
        {
            var numbers = floor.Rectangles[size];
            Array.Clear(numbers);
            for (var index = 0; index < free.Length; index++)
            {
                free[index] = floor.Room[index] >= neededRoom ? floor.Areas[index] : (byte)0;
            }

            foreach (var shortest in ShortestSides)
            {
                for (var z = 0; z <= WalkFloor.TileCells - shortest; z++)
                {
                    for (var x = 0; x <= WalkFloor.TileCells - shortest; x++)
                    {
                        var (width, depth) = Largest(free, floor.Heights, x, z, shortest);
                        if (width > 0)
                        {
                            Add(floor, numbers, x, z, width, depth);
                            for (var row = 0; row < depth; row++)
                            {
                                free.Slice(WalkFloor.IndexOf(x, z + row), width).Clear();
                            }
                        }
                    }
                }
            }
        }
    }

    /// <summary>Finds which rectangles lie side by side, also across tiles and floors.</summary>
    public void Join(NavigationMesh mesh, int size)
    {
        LinkCount = 0;
        for (var index = 0; index < Count; index++)
        {
            ref var rectangle = ref _rectangles[index];
            rectangle.FirstLink = LinkCount;
            for (var side = WalkSide.Left; side <= WalkSide.Far; side++)
            {
                JoinSide(mesh, size, rectangle, side);
            }

            rectangle.LinkCount = LinkCount - rectangle.FirstLink;
        }
    }

    /// <summary>The largest free rectangle with its first corner here, or none.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (int Width, int Depth) Largest(ReadOnlySpan<byte> free, ReadOnlySpan<float> heights, int x, int z, int shortest)
    {
        var first = WalkFloor.IndexOf(x, z);
        var area = free[first];
        if (area == 0)
        {
            return default;
        }

        if (shortest > 1)
        {
            // Most corners fail at one of the other three, long before anything is counted.
            var across = first + shortest - 1;
            var down = (shortest - 1) * WalkFloor.TileCells;
            if (free[across] != area || free[first + down] != area || free[across + down] != area)
            {
                return default;
            }
        }

        var (bestWidth, bestDepth) = (0, 0);
        var width = WalkFloor.TileCells - x;
        for (var depth = 1; z + depth <= WalkFloor.TileCells; depth++)
        {
            var row = first + ((depth - 1) * WalkFloor.TileCells);
            var count = 0;
            while (count < width && free[row + count] == area
                && (count == 0 || MathF.Abs(heights[row + count] - heights[row + count - 1]) <= WalkFloor.Climb)
                && (depth == 1 || MathF.Abs(heights[row + count] - heights[row + count - WalkFloor.TileCells]) <= WalkFloor.Climb))
            {
                count++;
            }

            width = count;
            if (width < shortest)
            {
                break;
            }

            if (depth >= shortest && width * depth > bestWidth * bestDepth)
            {
                (bestWidth, bestDepth) = (width, depth);
            }

            if (width * (WalkFloor.TileCells - z) <= bestWidth * bestDepth)
            {
                break;
            }
        }

        return (bestWidth, bestDepth);
    }

    private void Add(WalkFloor floor, ushort[] numbers, int x, int z, int width, int depth)
    {
        if (Count == _rectangles.Length)
        {
            Array.Resize(ref _rectangles, Count * 2);
            Reached = new int[Count * 2];
        }

        var startX = floor.Tile.FirstCellX + x;
        var startZ = floor.Tile.FirstCellZ + z;
        _rectangles[Count++] = new WalkRectangle
        {
            StartX = startX,
            StartZ = startZ,
            EndX = startX + width,
            EndZ = startZ + depth,
            Floor = floor,
            Area = (1 << floor.Areas[WalkFloor.IndexOf(x, z)]) >> 1,
        };
        for (var row = 0; row < depth; row++)
        {
            Array.Fill(numbers, (ushort)Count, WalkFloor.IndexOf(x, z + row), width);
        }
    }

    private void JoinSide(NavigationMesh mesh, int size, in WalkRectangle rectangle, WalkSide side)
    {
        var isAcross = side is WalkSide.Left or WalkSide.Right;
        var line = side switch
        {
            WalkSide.Left => rectangle.StartX,
            WalkSide.Right => rectangle.EndX,
            WalkSide.Near => rectangle.StartZ,
            _ => rectangle.EndZ,
        };
        var (inner, outer) = side is WalkSide.Left or WalkSide.Near ? (line, line - 1) : (line - 1, line);
        var (start, end) = isAcross ? (rectangle.StartZ, rectangle.EndZ) : (rectangle.StartX, rectangle.EndX);
        RectangleSet? set = null;
        var index = -1;
        var began = start;
        for (var place = start; place <= end; place++)
        {
            var (nextSet, nextIndex) = ((RectangleSet?)null, -1);
            if (place < end)
            {
                var neighbour = isAcross
                    ? mesh.Neighbour(rectangle.Floor, inner, place, outer, place)
                    : mesh.Neighbour(rectangle.Floor, place, inner, place, outer);
                if (neighbour is not null)
                {
                    var cell = isAcross ? WalkFloor.IndexOf(outer, place) : WalkFloor.IndexOf(place, outer);
                    nextIndex = neighbour.Rectangles[size][cell] - 1;
                    nextSet = nextIndex < 0 ? null : neighbour.Tile.Sets[size];
                }
            }

            if (nextSet == set && nextIndex == index)
            {
                continue;
            }

            if (set is not null)
            {
                AddLink(new WalkLink { Set = set, Index = index, Line = line, Start = began, End = place, Side = side });
            }

            (set, index, began) = (nextSet, nextIndex, place);
        }
    }

    private void AddLink(in WalkLink link)
    {
        if (LinkCount == _links.Length)
        {
            Array.Resize(ref _links, LinkCount * 2);
        }

        _links[LinkCount++] = link;
    }
}
