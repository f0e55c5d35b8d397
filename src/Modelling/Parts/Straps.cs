/*
 * Builds bands of rectangular section in two levels of detail. Straps.Shape keeps one vertex list
 * and one corner list per level, and Strap.Lay appends each strap to them, a second time mirrored
 * in X for a pair. Lay first settles the centre line, then sets four vertices at every step along
 * it and asks Hold which bones carry them. The sign of Above decides whether the line is drawn
 * onto the body, where the flat side faces and how the underside is lit.
 */
namespace Bramblemane.Modelling;

/// <summary>Flat bands that lie on a body or hang free: bridles, reins, belts, ribbons.</summary>
public sealed class Straps : Part
{
    [Required]
    public Form? On;

    [Required]
    public List<Strap> Of = [];

    public override MeshData[] Shape(Rig? rig)
    {
        var levels = new MeshData[2];
        for (var level = 0; level < levels.Length; level++)
        {
            var vertices = new List<MeshVertex>();
            var corners = new List<int>();
            foreach (var strap in Of)
            {
                strap.Lay(On!.Solid!, rig, level, 1, vertices, corners);
                if (strap.Pair)
                {
                    strap.Lay(On.Solid!, rig, level, -1, vertices, corners);
                }
            }

            levels[level] = Finish(vertices, corners);
        }

        return levels;
    }
}

public sealed class Strap
{
    /// <summary>Points that the band passes; where it lies on the body they need only be near.</summary>
    [Required]
    public List<Vector3> Path = [];

    /// <summary>It runs back into its beginning.</summary>
    public bool Ring;

    public bool Pair;

    public float Width = 0.02f;

    public float Thick = 0.006f;

    /// <summary>How high it lies over the skin; below 0 it hangs free.</summary>
    public float Above = 0.003f;

    public int Steps = 24;

    /// <summary>It runs out into points at both ends, as eyebrows do.</summary>
    public bool Pointed;

    public float Shade = 0.5f;

    public float Second;

    public float Third;

    /// <summary>The bones along a free band; one on the body moves with what lies beneath.</summary>
    public string[] Bones = [];

    internal void Lay(Solid body, Rig? rig, int level, int side, List<MeshVertex> vertices, List<int> corners)
    {
        var steps = level == 0 ? Steps : Math.Max(3, Steps / 2);
        var points = Ring ? [.. Path, Path[0]] : Path;
        var mirror = new Vector3(side, 1, 1);
        var path = new Vector3[steps + 1];
        for (var step = 0; step <= steps; step++)
        {
            path[step] = Soft.Along(points, step / (float)steps) * mirror;
            for (var pull = 0; pull < 12 && Above >= 0; pull++)
            {
                // Each pull moves the centre towards the height Above + Thick / 2, 0.006 by
                // default, so that the underside rests at Above. Dividing by the squared slope
                // makes it a Newton step; the floor of 0.3 shortens it where the field is nearly
                // flat.
                var slope = body.Slope(path[step], 0.01f);
                path[step] -= slope * ((body.Distance(path[step]) - Above - (Thick / 2)) / MathF.Max(0.3f, slope.LengthSquared()));
            }
        }

        if (Ring)
        {
            // The ends of a ring must coincide, since no cap closes them.
            path[steps] = path[0];
        }

        var weights = rig is null ? null : new SkinWeights(rig, body, []);
        var first = vertices.Count;

        // On the body only its edges are seen, which would be dark specks if they were lit as an underside is.
        var underside = Above >= 0 ? 0.3f : -1;
        for (var step = 0; step <= steps; step++)
        {
            // The first and last sections of a ring take one direction across the seam, so that
            // their edges and light match.
            var isSeam = Ring && (step == 0 || step == steps);
            var way = Vector3.Normalize(isSeam ? path[1] - path[steps - 1] : path[Math.Min(step + 1, steps)] - path[Math.Max(step - 1, 0)]);
            var outward = Above >= 0 ? body.Slope(path[step], 0.012f) : Vector3.Cross(way, Vector3.UnitX);
            // Without its part along the path, outward stands square to the band and the section
            // is not skewed.
            outward = Vector3.Normalize(outward - (way * Vector3.Dot(outward, way)));
            var across = Vector3.Cross(outward, way);
            var (bones, shares) = Hold(rig, weights, path[step], step / (float)steps);
            // A pointed band keeps 0.4 of its width at the ends and all of it in the middle: 0.008
            // and 0.02 by default.
            var width = Width * (Pointed ? 0.4f + (0.6f * MathF.Sin(MathF.PI * step / steps)) : 1);
            for (var corner = 0; corner < 4; corner++)
            {
                // Corners 0 and 1 lie on the outer face, 2 and 3 beneath, in order around the
                // section, so that the next corner modulo 4 shares a side with this one.
                var (aside, up) = (corner is 0 or 3 ? -1 : 1, corner < 2 ? 1 : -1);
                vertices.Add(new MeshVertex
                {
                    Position = path[step] + (across * (aside * width / 2)) + (outward * (up * Thick / 2)),
                    Rest = path[step],
                    Normal = Vector3.Normalize((outward * (up > 0 ? 1 : underside)) + (across * (aside * 0.6f))),
                    Paint = Byte4.FromShares(new Vector4(Shade, up > 0 ? 1 : 0.6f, Second, Third)),
                    Bones = bones,
                    Weights = shares,
                });
                if (step < steps)
                {
                    var here = first + (step * 4) + corner;
                    var next = first + (step * 4) + ((corner + 1) % 4);
                    corners.AddRange([here, here + 4, next, next, here + 4, next + 4]);
                }
            }
        }

        if (!Ring)
        {
            var last = first + (steps * 4);
            // Two triangles close either end, wound oppositely so that both face away from the
            // band.
            corners.AddRange([first, first + 1, first + 2, first, first + 2, first + 3, last, last + 2, last + 1, last, last + 3, last + 2]);
        }
    }

    private (Byte4 Bones, Byte4 Weights) Hold(Rig? rig, SkinWeights? weights, Vector3 place, float along)
    {
        if (weights is null)
        {
            return (default, new Byte4(255, 0, 0, 0));
        }

        if (Bones.Length == 0)
        {
            return SkinWeights.Strongest(weights.At(place));
        }

        var shares = new float[rig!.BoneCount];
        var position = along * (Bones.Length - 1);
        // Three bones and along 0.75 give position 1.5 and index 1: half for the second bone, half
        // for the third. At the far end index stays on the last pair, whose second bone then takes
        // everything.
        var index = Math.Min((int)position, Math.Max(0, Bones.Length - 2));
        var isLeft = place.X < 0;
        shares[rig.IndexOf(Bones[index], isLeft)] += 1 - (position - index);
        if (index + 1 < Bones.Length)
        {
            shares[rig.IndexOf(Bones[index + 1], isLeft)] += position - index;
        }

        return SkinWeights.Strongest(shares);
    }
}
