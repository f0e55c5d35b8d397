/*
 * Describes a rounded box twice: Cut builds its facets, and Measure gives a signed distance,
 * negative inside. Cut adds three points per corner, then joins them by index into faces, edge
 * strips and corner triangles, so the later loops rely on the order of adding. Cut works around
 * the origin and places the result last, while Measure brings the point back into that frame.
 */
namespace Bramblemane.Modelling;

/// <summary>A box with rounded edges; <see cref="Size"/> is its whole width, height and length.</summary>
public sealed class Block : Solid
{
    public Vector3 At;
    public Vector3 Size = new(0.1f);
    public Quaternion Turn = Quaternion.Identity;
    public float Round = 0.005f;

    public override Facets Cut(bool isFine)
    {
        var facets = new Facets();
        // At most 30% of the thinnest side, so opposite bevels can't meet: a board 0.01 thick gets
        // 0.003. A bevel of 0 skips the edge and corner pieces.
        var bevel = isFine ? MathF.Min(Round, MathF.Min(Size.X, MathF.Min(Size.Y, Size.Z)) * 0.3f) : 0;
        var half = Size / 2;

        // Three points at each corner, one for each face that meets there; the faces are drawn in by the bevel.
        for (var corner = 0; corner < 8; corner++)
        {
            // Bits 0, 1 and 2 choose the side in x, y and z: corner 5 is (1, -1, 1).
            var sign = new Vector3((corner & 1) == 0 ? -1 : 1, (corner & 2) == 0 ? -1 : 1, (corner & 4) == 0 ? -1 : 1);
            foreach (var axis in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
            {
                facets.Add((half * sign) - (sign * (Vector3.One - axis) * bevel), axis * sign);
            }
        }

        int Point(int corner, int axis) => (corner * 3) + axis;
        for (var axis = 0; axis < 3; axis++)
        {
            var (one, other) = (1 << ((axis + 1) % 3), 1 << ((axis + 2) % 3));
            foreach (var side in (ReadOnlySpan<int>)[0, 1 << axis])
            {
                facets.Quad(
                    Point(side, axis), Point(side | one, axis), Point(side | one | other, axis), Point(side | other, axis));
            }

            // The edges along this axis, between the two other faces.
            for (var edge = 0; edge < 4 && bevel > 0; edge++)
            {
                var from = ((edge & 1) == 0 ? 0 : one) | ((edge & 2) == 0 ? 0 : other);
                var to = from | (1 << axis);
                facets.Quad(
                    Point(from, (axis + 1) % 3), Point(to, (axis + 1) % 3), Point(to, (axis + 2) % 3), Point(from, (axis + 2) % 3));
            }
        }

        for (var corner = 0; corner < 8 && bevel > 0; corner++)
        {
            facets.Triangle(Point(corner, 0), Point(corner, 1), Point(corner, 2));
        }

        return facets.Placed(At, Turn, Vector3.One);
    }

    protected override Extent FindExtent() => new Extent(-Size / 2, Size / 2).Placed(At, Turn, 1);

    protected override float Measure(Vector3 point)
    {
        var offset = point - At;
        if (!Turn.IsIdentity)
        {
            offset = Vector3.Transform(offset, Quaternion.Conjugate(Turn));
        }

        // Shrinking the box by Round and taking Round off the distance rounds the corners. With
        // width 0.1 and Round 0.005, a point 0.07 along x gives 0.025 - 0.005 = 0.02.
        var outside = Vector3.Abs(offset) - (Size / 2) + new Vector3(Round);
        return Vector3.Max(outside, Vector3.Zero).Length()
            + MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0) - Round;
    }
}
