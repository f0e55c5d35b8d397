using System.Numerics;
using System.Runtime.Intrinsics;

namespace Bramblemane.Engine;

/// <summary>
/// The triangles of a mesh as a line of sight meets them, eight at a time. Neighbours in a mesh lie near each other, so eight share
/// a box, eight such boxes a larger one, and so on up to one that holds all.
/// </summary>
internal sealed class MeshFaces
{
    private readonly (EightPoints Corner, EightPoints First, EightPoints Second)[] _faces;

    /// <summary>From the boxes round eight triangles to those round everything.</summary>
    private readonly List<(EightPoints Min, EightPoints Max)[]> _boxes = [];

    public MeshFaces(MeshData mesh)
    {
        var corners = mesh.Indices.Length > 0
            ? Array.ConvertAll(mesh.Indices, index => mesh.Vertices[index].Position)
            : Array.ConvertAll(mesh.Vertices, vertex => vertex.Position);
        var faces = corners.Chunk(3).Where(face => face.Length == 3).Chunk(EightPoints.Count).ToArray();
        _faces = Array.ConvertAll(faces, eight => (
            EightPoints.Of(eight, face => face[0]),
            EightPoints.Of(eight, face => face[1] - face[0]),
            EightPoints.Of(eight, face => face[2] - face[0])));
        var inner = Array.ConvertAll(faces, eight => eight.SelectMany(face => face).Aggregate(new Bounds(eight[0][0], eight[0][0]), (box, corner) => box.Join(new Bounds(corner, corner))));
        while (inner.Length > 0)
        {
            var eights = inner.Chunk(EightPoints.Count).ToArray();
            _boxes.Add(Array.ConvertAll(eights, eight => (EightPoints.Of(eight, box => box.Min), EightPoints.Of(eight, box => box.Max))));
            inner = eights.Length == 1 ? [] : Array.ConvertAll(eights, eight => eight.Aggregate((whole, box) => whole.Join(box)));
        }
    }

    /// <summary>The share of <paramref name="way"/> at which it first meets a triangle, from either side; at most <paramref name="most"/>.</summary>
    public float FreeShare(Vector3 from, Vector3 way, float most) => _boxes.Count == 0
        ? most
        : Search(_boxes.Count - 1, 0, EightPoints.Of(from), EightPoints.Of(way), EightPoints.Of(Vector3.One / way), most);

    private float Search(int level, int place, in EightPoints from, in EightPoints way, in EightPoints perWay, float most)
    {
        var (min, max) = _boxes[level][place];
        for (var met = Meets(min, max, from, perWay, most); met != 0; met &= met - 1)
        {
            var inner = (place * EightPoints.Count) + BitOperations.TrailingZeroCount(met);
            most = level > 0 ? Search(level - 1, inner, from, way, perWay, most) : MathF.Min(most, NearestShare(inner, from, way));
        }

        return most;
    }

    /// <summary>A bit for each box that lies on the way.</summary>
    private static uint Meets(in EightPoints min, in EightPoints max, in EightPoints from, in EightPoints perWay, float most)
    {
        var (first, second) = ((min - from) * perWay, (max - from) * perWay);
        var enter = Vector256.Max(
            Vector256.Max(Vector256.MinNumber(first.X, second.X), Vector256.MinNumber(first.Y, second.Y)),
            Vector256.Max(Vector256.MinNumber(first.Z, second.Z), Vector256<float>.Zero));
        var leave = Vector256.Min(
            Vector256.Min(Vector256.MaxNumber(first.X, second.X), Vector256.MaxNumber(first.Y, second.Y)),
            Vector256.Min(Vector256.MaxNumber(first.Z, second.Z), Vector256.Create(most)));
        return Vector256.LessThanOrEqual(enter, leave).ExtractMostSignificantBits();
    }

    private float NearestShare(int place, in EightPoints from, in EightPoints way)
    {
        var (corner, first, second) = _faces[place];
        var across = EightPoints.Cross(way, second);
        var scale = Vector256<float>.One / EightPoints.Dot(first, across);
        var alongFirst = EightPoints.Dot(from - corner, across) * scale;
        var turned = EightPoints.Cross(from - corner, first);
        var alongSecond = EightPoints.Dot(way, turned) * scale;
        var share = EightPoints.Dot(second, turned) * scale;
        var isMet = Vector256.GreaterThanOrEqual(Vector256.Min(Vector256.Min(alongFirst, alongSecond), share), Vector256<float>.Zero)
            & Vector256.LessThanOrEqual(alongFirst + alongSecond, Vector256<float>.One);
        var shares = Vector256.ConditionalSelect(isMet, share, Vector256.Create(float.MaxValue));
        var four = Vector128.Min(shares.GetLower(), shares.GetUpper());
        return MathF.Min(MathF.Min(four[0], four[1]), MathF.Min(four[2], four[3]));
    }
}
