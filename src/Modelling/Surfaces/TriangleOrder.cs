namespace Bramblemane.Modelling;

/// <summary>
/// Puts neighbouring triangles next to each other in a mesh. Drivers remember only the last few points that they have
/// placed, and place the others again for every triangle that uses them.
/// </summary>
public static class TriangleOrder
{
    private const int SmallestPatch = 8;

    public static MeshData InPatches(MeshData mesh)
    {
        var triangles = mesh.Indices.Chunk(3)
            .Select(corners => new Triangle(corners, corners.Aggregate(Vector3.Zero, (sum, corner) => sum + mesh.Vertices[corner].Position)))
            .ToArray();
        var corners = Halved(triangles).SelectMany(triangle => triangle.Corners).ToArray();
        var byFirstUse = corners.Distinct().ToArray();
        var numbers = byFirstUse.Index().ToDictionary(point => point.Item, point => (ushort)point.Index);
        return new MeshData([.. byFirstUse.Select(point => mesh.Vertices[point])], [.. corners.Select(corner => numbers[corner])]);
    }

    private static IEnumerable<Triangle> Halved(Triangle[] patch)
    {
        if (patch.Length <= SmallestPatch)
        {
            return patch;
        }

        var longest = Enumerable.Range(0, 3)
            .MaxBy(axis => patch.Max(triangle => triangle.Middle[axis]) - patch.Min(triangle => triangle.Middle[axis]));
        var sorted = patch.OrderBy(triangle => triangle.Middle[longest]).ToArray();
        return Halved(sorted[..(sorted.Length / 2)]).Concat(Halved(sorted[(sorted.Length / 2)..]));
    }

    private sealed record Triangle(ushort[] Corners, Vector3 Middle);
}
