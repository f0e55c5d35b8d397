/*
 * Builds and measures a ridged roof whose base lies at y = 0 in its own frame. Cut makes two
 * slopes, two ends and a floor through the local Face, then moves them all into place. Measure
 * undoes that placing for the point and takes the largest of its distances to the slope, floor and
 * end planes, negative inside.
 */
namespace Bramblemane.Modelling;

/// <summary>A roof or gable: a ridge along z over a rectangle that <see cref="At"/> is the middle of.</summary>
public sealed class Gable : Solid
{
    public Vector3 At;

    /// <summary>Width, height and length.</summary>
    public Vector3 Size = Vector3.One;

    public Quaternion Turn = Quaternion.Identity;

    /// <summary>Ridge length compared with the whole: less than 1 is a hipped roof.</summary>
    public float Ridge = 1;

    public override Facets Cut(bool isFine)
    {
        var facets = new Facets();
        var (x, z) = (Size.X / 2, Size.Z / 2);
        var ridge = z * Ridge;
        void Face(params ReadOnlySpan<Vector3> points)
        {
            var normal = Vector3.Normalize(Vector3.Cross(points[1] - points[0], points[2] - points[0]));
            var middle = (points[0] + points[1] + points[2]) / 3;
            // Corners may run either way round: a normal pointing back towards the axis at a third
            // of the height is flipped to face outwards.
            normal = Vector3.Dot(normal, middle - new Vector3(0, Size.Y / 3, 0)) < 0 ? -normal : normal;
            // Each face adds its own points, since neighbouring faces need different normals at a
            // shared corner. Four corners must follow the outline, because the quad is split from
            // the first.
            var first = facets.Points.Count;
            foreach (var point in points)
            {
                facets.Add(point, normal);
            }

            facets.Triangle(first, first + 1, first + 2);
            if (points.Length == 4)
            {
                facets.Triangle(first, first + 2, first + 3);
            }
        }

        Face(new(x, 0, -z), new(x, 0, z), new(0, Size.Y, ridge), new(0, Size.Y, -ridge));
        Face(new(-x, 0, -z), new(-x, 0, z), new(0, Size.Y, ridge), new(0, Size.Y, -ridge));
        Face(new(-x, 0, z), new(x, 0, z), new(0, Size.Y, ridge));
        Face(new(-x, 0, -z), new(x, 0, -z), new(0, Size.Y, -ridge));
        Face(new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z));
        return facets.Placed(At, Turn, Vector3.One);
    }

    protected override Extent FindExtent() =>
        new Extent(new Vector3(-Size.X / 2, 0, -Size.Z / 2), new Vector3(Size.X / 2, Size.Y, Size.Z / 2)).Placed(At, Turn, 1);

    protected override float Measure(Vector3 point)
    {
        var offset = Vector3.Transform(point - At, Quaternion.Conjugate(Turn));
        // This is square to the slope's line from (X / 2, 0) up to (0, Y), and the absolute x lets
        // it serve both slopes. At width 2 and height 1, the point (1, 1) lies 0.71 outside.
        var slope = Vector2.Normalize(new Vector2(Size.Y, Size.X / 2));
        var side = Vector2.Dot(new Vector2(MathF.Abs(offset.X) - (Size.X / 2), offset.Y), slope);
        return MathF.Max(MathF.Max(side, -offset.Y), MathF.Abs(offset.Z) - (Size.Z / 2));
    }
}
