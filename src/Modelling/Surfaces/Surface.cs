namespace Bramblemane.Modelling;

/// <summary>Points and triangles while a mesh is being shaped; triangles run clockwise seen from outside.</summary>
public sealed record Surface(Vector3[] Points, int[] Corners)
{
    public int TriangleCount => Corners.Length / 3;
}
