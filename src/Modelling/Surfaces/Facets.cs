/*
 * Collects points with one normal each, and triangles as index triples into them. Add keeps Points
 * and Normals equally long and returns the index that Triangle and Quad expect, so points must be
 * added before their triangles. Placed and Of build new facets and leave their sources alone.
 */
namespace Bramblemane.Modelling;

/// <summary>A shape with edges: points that know which way they face, and triangles clockwise seen from outside.</summary>
public sealed class Facets
{
    public List<Vector3> Points { get; } = [];

    public List<Vector3> Normals { get; } = [];

    public List<int> Corners { get; } = [];

    public int Add(Vector3 point, Vector3 normal)
    {
        Points.Add(point);
        Normals.Add(normal);
        return Points.Count - 1;
    }

    /// <summary>Adds a triangle and turns it so that it faces as its points do.</summary>
    public void Triangle(int first, int second, int third)
    {
        var turned = Vector3.Cross(Points[second] - Points[first], Points[third] - Points[first]);
        var faces = Normals[first] + Normals[second] + Normals[third];
        Corners.AddRange(Vector3.Dot(turned, faces) >= 0 ? [first, second, third] : [first, third, second]);
    }

    /// <summary>Four points in order around the edge.</summary>
    public void Quad(int first, int second, int third, int fourth)
    {
        Triangle(first, second, third);
        Triangle(first, third, fourth);
    }

    public Facets Placed(Vector3 at, Quaternion turn, Vector3 scale)
    {
        var placed = new Facets();
        for (var point = 0; point < Points.Count; point++)
        {
            // Dividing normals by the scale keeps them upright on stretched faces: at scale (2, 1,
            // 1) a normal along (1, 1, 0) turns towards (0.5, 1, 0). No part of the scale may be
            // zero.
            placed.Add(
                Vector3.Transform(Points[point] * scale, turn) + at,
                Vector3.Normalize(Vector3.Transform(Normals[point] / scale, turn)));
        }

        // An odd number of negative scales mirrors the shape and reverses its triangles; swapping
        // two corners turns them back.
        var isMirrored = scale.X * scale.Y * scale.Z < 0;
        for (var corner = 0; corner < Corners.Count; corner += 3)
        {
            placed.Corners.AddRange(isMirrored
                ? [Corners[corner], Corners[corner + 2], Corners[corner + 1]]
                : [Corners[corner], Corners[corner + 1], Corners[corner + 2]]);
        }

        return placed;
    }

    /// <summary>
    /// Takes normals from the distance field instead of the triangles; a larger smooth measures the
    /// slope over a wider reach and softens the shading across edges.
    /// </summary>
    public static Facets Of(Surface surface, Solid solid, float smooth)
    {
        var facets = new Facets();
        foreach (var point in surface.Points)
        {
            facets.Add(point, Vector3.Normalize(solid.Slope(point, smooth)));
        }

        facets.Corners.AddRange(surface.Corners);
        return facets;
    }
}
