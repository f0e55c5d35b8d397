/*
 * Intersects a ray with a height field whose cells are each split into two triangles. Cast
 * converts the ray to cell units, uses Clip to cut it down to the box around the ground, then
 * steps from cell to cell in the order the ray crosses them. HitCell tests both triangles of a
 * cell, and the first cell with a hit ends the walk.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Finds where a ray meets the ground, from above or from below, by walking the cells it passes.</summary>
internal static class GroundRay
{
    /// <summary>So far beside a triangle a hit still counts, in cells: no ray slips through between two of them.</summary>
    private const float Seam = 1e-3f;

    /// <summary>
    /// The distance and normal count only when the answer is true; after a miss the distance may be
    /// 0 or infinity. The field needs at least two columns and two rows, or the clamps below throw.
    /// </summary>
    public static bool Cast(HeightField ground, Vector3 origin, Vector3 direction, float most, out float distance, out Vector3 normal)
    {
        distance = 0;
        normal = default;

        // Counted in cells, so that a cell's number is its corner; distances along the ray stay the same.
        var size = ground.CellSize;
        var start = new Vector3((origin.X - ground.Origin.X) / size, origin.Y, (origin.Z - ground.Origin.Y) / size);
        var step = new Vector3(direction.X / size, direction.Y, direction.Z / size);
        var from = 0f;
        var to = most;
        // The margin in height gives flat ground, whose lowest and highest are equal, a layer of
        // some thickness to clip against.
        if (!Clip(start.X, step.X, 0, ground.Columns - 1, ref from, ref to)
            || !Clip(start.Z, step.Z, 0, ground.Rows - 1, ref from, ref to)
            || !Clip(start.Y, step.Y, ground.Lowest - 0.01f, ground.Highest + 0.01f, ref from, ref to))
        {
            return false;
        }

        // A ray entering at the far edge would land on the last corner, which begins no cell; the
        // clamp puts it in the last cell.
        var column = Math.Clamp((int)(start.X + (step.X * from)), 0, ground.Columns - 2);
        var row = Math.Clamp((int)(start.Z + (step.Z * from)), 0, ground.Rows - 2);
        var columnStep = step.X > 0 ? 1 : -1;
        var rowStep = step.Z > 0 ? 1 : -1;
        var perColumn = step.X == 0 ? float.PositiveInfinity : 1 / MathF.Abs(step.X);
        var perRow = step.Z == 0 ? float.PositiveInfinity : 1 / MathF.Abs(step.Z);
        // Distance along the ray to the next border: from 2.25 with step 0.5, border 3 comes at
        // 1.5 and further ones every 2. With step -0.5, border 2 comes at 0.5.
        var nextColumn = step.X == 0 ? perColumn : (column + (step.X > 0 ? 1 : 0) - start.X) / step.X;
        var nextRow = step.Z == 0 ? perRow : (row + (step.Z > 0 ? 1 : 0) - start.Z) / step.Z;
        var entered = from;
        while (true)
        {
            var left = MathF.Min(MathF.Min(nextColumn, nextRow), to);
            if (HitCell(ground, column, row, start, step, entered, left, from, to, ref distance, ref normal))
            {
                // Slopes were per cell, so they are divided by the cell size: a rise of 1 over a
                // cell of 2 is 0.5. The normal points up even for a hit from below.
                normal = Vector3.Normalize(new Vector3(normal.X / size, 1, normal.Z / size));
                return true;
            }

            if (left >= to)
            {
                return false;
            }

            entered = left;
            // On a tie the row goes first, and the column follows after a stretch of no length.
            if (nextColumn < nextRow)
            {
                column += columnStep;
                nextColumn += perColumn;
            }
            else
            {
                row += rowStep;
                nextRow += perRow;
            }

            if (column < 0 || row < 0 || column > ground.Columns - 2 || row > ground.Rows - 2)
            {
                return false;
            }
        }
    }

    /// <summary>Shortens the piece of the ray between <paramref name="from"/> and <paramref name="to"/> to what lies between two planes.</summary>
    private static bool Clip(float start, float step, float low, float high, ref float from, ref float to)
    {
        // A ray parallel to the planes never crosses them, so it stays between them or misses
        // entirely.
        if (MathF.Abs(step) < 1e-9f)
        {
            return start >= low && start <= high;
        }

        // For start 5, step -2 and planes 0 and 3, the crossings are 2.5 and 1, which leaves 1 to
        // 2.5.
        var first = (low - start) / step;
        var second = (high - start) / step;
        from = MathF.Max(from, MathF.Min(first, second));
        to = MathF.Min(to, MathF.Max(first, second));
        return from <= to;
    }

    private static bool HitCell(
        HeightField ground, int column, int row, Vector3 start, Vector3 step, float entered, float left, float from, float to,
        ref float distance, ref Vector3 normal)
    {
        var near = (row * ground.Columns) + column;
        var heights = ground.Heights;
        var a = heights[near];
        var b = heights[near + 1];
        var c = heights[near + ground.Columns];
        var d = heights[near + ground.Columns + 1];
        var firstHeight = start.Y + (step.Y * entered);
        var lastHeight = start.Y + (step.Y * left);
        // Height changes evenly along the ray, so its two ends bound it, as the four corners bound
        // the ground; most cells passed high above end here.
        if (MathF.Min(firstHeight, lastHeight) > MathF.Max(MathF.Max(a, b), MathF.Max(c, d)) + 1e-4f
            || MathF.Max(firstHeight, lastHeight) < MathF.Min(MathF.Min(a, b), MathF.Min(c, d)) - 1e-4f)
        {
            return false;
        }

        var isHit = false;
        distance = float.PositiveInfinity;
        for (var triangle = 0; triangle < 2; triangle++)
        {
            // The triangle's plane, from the corner where its two straight edges meet.
            var isNear = triangle == 0;
            // The diagonal runs from b to c: the near triangle is a, b, c and the far one d, c, b.
            var slope = isNear ? new Vector2(b - a, c - a) : new Vector2(d - c, d - b);
            var corner = isNear ? new Vector3(column, a, row) : new Vector3(column + 1, d, row + 1);
            var approach = step.Y - (slope.X * step.X) - (slope.Y * step.Z);
            if (MathF.Abs(approach) < 1e-12f)
            {
                continue;
            }

            // The plane's height below the start, then the distance at which the ray closes the
            // gap: height 2, start 10 and approach -1 give 8.
            var height = corner.Y + (slope.X * (start.X - corner.X)) + (slope.Y * (start.Z - corner.Z));
            var reached = (height - start.Y) / approach;
            // Checked against the whole clipped ray, not just this cell's stretch, so rounding at
            // a border loses no hit; the test below ties it to the cell.
            if (reached < from || reached > to || reached >= distance)
            {
                continue;
            }

            var across = start.X + (step.X * reached) - column;
            var along = start.Z + (step.Z * reached) - row;
            var isWithin = across >= -Seam && along >= -Seam && across <= 1 + Seam && along <= 1 + Seam
                && (isNear ? across + along <= 1 + Seam : across + along >= 1 - Seam);
            if (isWithin)
            {
                distance = reached;
                normal = new Vector3(-slope.X, 1, -slope.Y);
                isHit = true;
            }
        }

        return isHit;
    }
}
