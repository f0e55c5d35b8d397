/*
 * Turns a solid's signed distance field, negative inside, into a triangle mesh. Extract lays a
 * grid of sample points over the solid, Sample fills its values, and Connect sets a point in each
 * cell with mixed signs and joins the points by two triangles for every grid edge whose ends
 * differ in sign. PullOnto then corrects the points in place, which leaves the corner numbers
 * valid. The order is fixed, since Connect reads only the values that Sample has left in the
 * shared Grid.
 */
namespace Bramblemane.Modelling;

/// <summary>Extracts one closed skin from a solid: one point in every cell that the surface passes, then pulled onto it.</summary>
public static class SurfaceNet
{
    /// <summary>Cells per side of a block that is first asked whether the surface comes near it at all.</summary>
    private const int BlockCells = 4;

    public static Surface Extract(Solid solid, float cell)
    {
        // The margin keeps the surface off the outermost layer of samples, where Connect makes no
        // triangles.
        var extent = solid.Extent.Grown(1.5f * cell);
        // An endless extent gives infinity or NaN here, and neither could be turned into a grid
        // size.
        if (!float.IsFinite((extent.High - extent.Low).LengthSquared()))
        {
            throw new InvalidDataException("A model needs a solid that ends somewhere.");
        }

        var size = (extent.High - extent.Low) / cell;
        // Counts are of points, not cells: 13.4 cells are cut to 13 and give 15 points, so the
        // last one, at 14, lies beyond the extent.
        var grid = new Grid(extent.Low, cell, ((int)size.X) + 2, ((int)size.Y) + 2, ((int)size.Z) + 2);
        Sample(solid, grid);
        var surface = Connect(grid);
        PullOnto(solid, surface.Points, 3);
        return surface;
    }

    /// <summary>Moves points along the field until they lie on its surface.</summary>
    public static void PullOnto(Solid solid, Vector3[] points, int steps) =>
        Parallel.For(0, points.Length, index =>
        {
            for (var step = 0; step < steps; step++)
            {
                var slope = solid.Slope(points[index], 0.002f);
                var steepness = slope.LengthSquared();
                // Where the field is nearly flat, the division below would give a wild move, so
                // the point stays where the earlier steps left it.
                if (steepness < 0.05f)
                {
                    return;
                }

                // Dividing by the squared slope evens out fields that overstate: with a slope of
                // 2, a distance of 0.02 gives a move of 0.01.
                var move = slope * (solid.Distance(points[index]) / steepness);
                var length = move.Length();
                // The cap holds a point near its cell; three steps shift it by 0.045 at most.
                points[index] -= length > 0.015f ? move * (0.015f / length) : move;
            }
        });

    private static void Sample(Solid solid, Grid grid)
    {
        // Fields overstate some distances, so a block counts as near up to twice its own reach.
        var near = BlockCells * grid.Cell * 0.87f * 2;
        // Rounded up, so 15 points make 4 blocks and the last holds 3. Threads share no x, hence
        // no element of the values.
        var blocks = (grid.X + BlockCells - 1) / BlockCells;
        Parallel.For(0, blocks, blockX =>
        {
            for (var blockY = 0; blockY < grid.Y; blockY += BlockCells)
            {
                for (var blockZ = 0; blockZ < grid.Z; blockZ += BlockCells)
                {
                    var first = (X: blockX * BlockCells, Y: blockY, Z: blockZ);
                    var middle = grid.PointAt(first.X, first.Y, first.Z) + new Vector3((BlockCells - 1) * grid.Cell / 2);
                    var distance = solid.Distance(middle);
                    var isFar = MathF.Abs(distance) > near;
                    for (var x = first.X; x < Math.Min(first.X + BlockCells, grid.X); x++)
                    {
                        for (var y = first.Y; y < Math.Min(first.Y + BlockCells, grid.Y); y++)
                        {
                            for (var z = first.Z; z < Math.Min(first.Z + BlockCells, grid.Z); z++)
                            {
                                // Far from the surface only the sign matters, so one distance
                                // serves the whole block.
                                grid.Values[grid.Index(x, y, z)] = isFar ? distance : solid.Distance(grid.PointAt(x, y, z));
                            }
                        }
                    }
                }
            }
        });
    }

    private static Surface Connect(Grid grid)
    {
        var points = new List<Vector3>();
        var pointOfCell = new int[grid.Values.Length];
        Array.Fill(pointOfCell, -1);
        for (var x = 0; x < grid.X - 1; x++)
        {
            for (var y = 0; y < grid.Y - 1; y++)
            {
                for (var z = 0; z < grid.Z - 1; z++)
                {
                    if (grid.CrossingIn(x, y, z) is { } crossing)
                    {
                        pointOfCell[grid.Index(x, y, z)] = points.Count;
                        points.Add(crossing);
                    }
                }
            }
        }

        var corners = new List<int>();
        // The points come as low-low, high-low, low-high and high-high; both windings split the
        // quad along second to third.
        void Quad(int first, int second, int third, int fourth, bool isTurned) =>
            corners.AddRange(isTurned ? [first, third, second, second, third, fourth] : [first, second, third, second, fourth, third]);

        int Point(int x, int y, int z) => pointOfCell[grid.Index(x, y, z)];
        // Starting at 1 gives every edge four cells around it. Each of them contains the sign
        // change, so none still has -1 here.
        for (var x = 1; x < grid.X - 1; x++)
        {
            for (var y = 1; y < grid.Y - 1; y++)
            {
                for (var z = 1; z < grid.Z - 1; z++)
                {
                    // Zero counts as outside, just as in CrossingIn; the two tests must agree, or
                    // a quad could name a cell without a point.
                    var isInside = grid.Values[grid.Index(x, y, z)] < 0;
                    if (isInside != grid.Values[grid.Index(x + 1, y, z)] < 0)
                    {
                        Quad(Point(x, y - 1, z - 1), Point(x, y, z - 1), Point(x, y - 1, z), Point(x, y, z), !isInside);
                    }

                    if (isInside != grid.Values[grid.Index(x, y + 1, z)] < 0)
                    {
                        // Turned the opposite way from the other two, because x cross z points
                        // along negative y.
                        Quad(Point(x - 1, y, z - 1), Point(x, y, z - 1), Point(x - 1, y, z), Point(x, y, z), isInside);
                    }

                    if (isInside != grid.Values[grid.Index(x, y, z + 1)] < 0)
                    {
                        Quad(Point(x - 1, y - 1, z), Point(x, y - 1, z), Point(x - 1, y, z), Point(x, y, z), !isInside);
                    }
                }
            }
        }

        return new Surface([.. points], [.. corners]);
    }

    private sealed class Grid(Vector3 origin, float cell, int x, int y, int z)
    {
        public float[] Values { get; } = new float[x * y * z];

        public float Cell => cell;

        public int X => x;

        public int Y => y;

        public int Z => z;

        /// <summary>
        /// Z runs fastest: in a grid of 15 points a side, a step in x skips 225 values and one in y
        /// 15.
        /// </summary>
        public int Index(int atX, int atY, int atZ) => (((atX * y) + atY) * z) + atZ;

        public Vector3 PointAt(int atX, int atY, int atZ) => origin + (new Vector3(atX, atY, atZ) * cell);

        /// <summary>The middle of the places where the surface crosses the cell's edges.</summary>
        public Vector3? CrossingIn(int atX, int atY, int atZ)
        {
            Span<float> values = stackalloc float[8];
            var inside = 0;
            for (var corner = 0; corner < 8; corner++)
            {
                // The corner's bits are its x, y and z offsets, so corner 5 is (1, 0, 1).
                values[corner] = Values[Index(atX + (corner & 1), atY + ((corner >> 1) & 1), atZ + (corner >> 2))];
                inside += values[corner] < 0 ? 1 : 0;
            }

            if (inside is 0 or 8)
            {
                return null;
            }

            var sum = Vector3.Zero;
            var count = 0;
            for (var corner = 0; corner < 8; corner++)
            {
                for (var axis = 1; axis < 8; axis <<= 1)
                {
                    var other = corner | axis;
                    // A bit that is already set would lead back to the same corner; skipping it
                    // visits each of the 12 edges once, from its low end.
                    if (other == corner || (values[corner] < 0) == (values[other] < 0))
                    {
                        continue;
                    }

                    // Values of -1 and 3 cross at 0.25 of the way. The signs differ, so the
                    // divisor is never zero.
                    var share = values[corner] / (values[corner] - values[other]);
                    sum += Vector3.Lerp(
                        new Vector3(corner & 1, (corner >> 1) & 1, corner >> 2),
                        new Vector3(other & 1, (other >> 1) & 1, other >> 2),
                        share);
                    count++;
                }
            }

            return PointAt(atX, atY, atZ) + (sum / count * cell);
        }
    }
}
