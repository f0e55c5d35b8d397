namespace Bramblemane.Modelling;

/// <summary>
/// A pair of almond discs laid on the head and bulged outwards. The material draws iris, lids and lights by the place
/// on the disc, which runs from -1 to 1 both ways.
/// </summary>
public sealed class Eyes : Part
{
    [Required]
    public Form? On;

    [Required]
    public string Bone = "Head";

    /// <summary>A point outside the head before the right eye, and the way from there to it.</summary>
    public Vector3 At;

    public Vector3 Into = -Vector3.UnitX;

    /// <summary>The disc's own axes.</summary>
    public Vector3 Along = Vector3.UnitZ;

    public Vector3 Up = Vector3.UnitY;

    public Vector2 Size = new(0.05f, 0.044f);

    public float Bulge = 0.011f;

    /// <summary>How far the disc's middle stands out of the skin even without the bulge.</summary>
    public float Rise = 0.0025f;

    /// <summary>Eyes that look forward catch the light on the same side, eyes at the sides of a head mirror each other.</summary>
    public bool LookForward;

    public override MeshData[] Shape(Rig? rig) => [Discs(rig, 7, 20), Discs(rig, 3, 10), Discs(rig, 2, 6)];

    private MeshData Discs(Rig? rig, int rounds, int perRound)
    {
        var vertices = new List<MeshVertex>();
        var corners = new List<int>();
        var bones = new Byte4((byte)(rig?.IndexOf(Bone) ?? 0), 0, 0, 0);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            var first = vertices.Count;
            for (var round = 0; round <= rounds; round++)
            {
                for (var step = 0; step < perRound; step++)
                {
                    vertices.Add(Place(round / (float)rounds, step * MathF.Tau / perRound, side) with { Bones = bones });
                }
            }

            for (var quad = 0; quad < rounds * perRound; quad++)
            {
                var next = (quad % perRound) == perRound - 1 ? quad + 1 - perRound : quad + 1;
                Span<int> ends = [first + quad, first + next, first + quad + perRound, first + next + perRound];
                AddFacing(vertices, corners, ends[0], ends[2], ends[1]);
                AddFacing(vertices, corners, ends[1], ends[2], ends[3]);
            }
        }

        return Finish(vertices, corners);
    }

    private static void AddFacing(List<MeshVertex> vertices, List<int> corners, int first, int second, int third)
    {
        var turned = Vector3.Cross(
            vertices[second].Position - vertices[first].Position, vertices[third].Position - vertices[first].Position);
        if (turned.LengthSquared() < 1e-16f)
        {
            return;
        }

        corners.AddRange(Vector3.Dot(turned, vertices[first].Normal) > 0 ? [first, second, third] : [first, third, second]);
    }

    private MeshVertex Place(float radius, float angle, int side)
    {
        var solid = On!.Solid!;
        var x = MathF.Cos(angle) * radius;
        var y = MathF.Sin(angle) * radius;
        var along = Vector3.Normalize(Along);
        var up = Vector3.Normalize(Up);

        // Narrower towards the corners than a plain ellipse.
        var point = At + (along * (Size.X * x)) + (up * (Size.Y * y * (1 - (0.18f * x * x * MathF.Sign(y)))));
        var into = Vector3.Normalize(Into);
        for (var step = 0; step < 80; step++)
        {
            var distance = solid.Distance(point);
            if (distance < 0.0004f)
            {
                break;
            }

            point += into * Math.Clamp(distance * 0.6f, 0.0002f, 0.02f);
        }

        var normal = Vector3.Normalize(solid.Slope(point, 0.012f));
        point += normal * (Rise + (Bulge * MathF.Sqrt(MathF.Max(0, 1 - (radius * radius)))) - (1.6f * Rise * Soft.Step(0.8f, 1, radius)));
        normal = Vector3.Normalize(normal + (((along * x) + (up * y)) * 0.9f));
        var mirror = new Vector3(side, 1, 1);
        return new MeshVertex
        {
            Position = point * mirror,
            Rest = point * mirror,
            Normal = normal * mirror,
            Texture = new Vector2(LookForward ? x * side : x, y),
            Paint = new Byte4(255, 255, 0, 0),
            Weights = new Byte4(255, 0, 0, 0),
        };
    }
}
