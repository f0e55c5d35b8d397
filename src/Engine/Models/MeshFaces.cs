using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The triangles of a mesh as a line of sight meets them. Neighbours in a mesh lie near each other, so they share a box.</summary>
internal sealed class MeshFaces
{
    private const int CornersInBox = 3 * 32;

    private readonly Vector3[] _corners;
    private readonly Bounds[] _boxes;
    private readonly Bounds _whole;

    public MeshFaces(MeshData mesh)
    {
        _corners = mesh.Indices.Length > 0
            ? Array.ConvertAll(mesh.Indices, index => mesh.Vertices[index].Position)
            : Array.ConvertAll(mesh.Vertices, vertex => vertex.Position);
        _boxes = [.. _corners.Chunk(CornersInBox).Select(corners => new Bounds(corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max)))];
        _whole = _boxes.DefaultIfEmpty().Aggregate((whole, box) => whole.Join(box));
    }

    /// <summary>The share of <paramref name="way"/> at which it first meets a triangle, from either side; at most <paramref name="most"/>.</summary>
    public float FreeShare(Vector3 from, Vector3 way, float most)
    {
        var perWay = Vector3.One / way;
        if (!Meets(_whole, from, perWay, most))
        {
            return most;
        }

        for (var box = 0; box < _boxes.Length; box++)
        {
            if (!Meets(_boxes[box], from, perWay, most))
            {
                continue;
            }

            var end = Math.Min(_corners.Length - 2, (box + 1) * CornersInBox);
            for (var corner = box * CornersInBox; corner < end; corner += 3)
            {
                most = MathF.Min(most, ShareAt(corner, from, way));
            }
        }

        return most;
    }

    private static bool Meets(Bounds box, Vector3 from, Vector3 perWay, float most)
    {
        var (first, second) = ((box.Min - from) * perWay, (box.Max - from) * perWay);
        var (enter, leave) = (Vector3.MinNumber(first, second), Vector3.MaxNumber(first, second));
        return MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0)) <= MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, most));
    }

    private float ShareAt(int corner, Vector3 from, Vector3 way)
    {
        var origin = _corners[corner];
        var (first, second) = (_corners[corner + 1] - origin, _corners[corner + 2] - origin);
        var across = Vector3.Cross(way, second);
        var scale = 1 / Vector3.Dot(first, across);
        var alongFirst = Vector3.Dot(from - origin, across) * scale;
        var turned = Vector3.Cross(from - origin, first);
        var alongSecond = Vector3.Dot(way, turned) * scale;
        var share = Vector3.Dot(second, turned) * scale;
        return alongFirst >= 0 && alongSecond >= 0 && alongFirst + alongSecond <= 1 && share >= 0 ? share : float.MaxValue;
    }
}
