/*
 * Scatters small octahedra, six vertices and eight triangles each, over an ellipsoid around Middle
 * with the radii Reach, and adds nothing above level 1.
 */
namespace Bramblemane.Modelling;

/// <summary>Apples or berries scattered over the outside of a crown.</summary>
public sealed class Fruit : PlantPiece
{
    /// <summary>
    /// The order matters to Grow: the top comes first, the bottom last, and the four between go
    /// round in quarter turns.
    /// </summary>
    private static readonly Vector3[] Ends = [Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ, -Vector3.UnitY];

    public int Count = 30;
    public float Size = 0.07f;
    public Vector3 Middle;
    public Vector3 Reach = Vector3.One;
    public Rgba Colour = Rgba.Parse("C8402E");
    public Rgba Light = Rgba.Parse("E8A23C");

    public override void Grow(Growing plant)
    {
        if (plant.Level > 1)
        {
            return;
        }

        for (var fruit = 0; fruit < Count; fruit++)
        {
            var way = Vector3.Normalize(plant.Random(Vector3.One) - new Vector3(0, 0.15f, 0));
            var place = Middle + (way * Reach * plant.Random(0.92f, 1.08f));
            var size = Size * plant.Random(0.8f, 1.15f);
            var colour = Vector3.Lerp(Growing.ToVector(Colour), Growing.ToVector(Light), plant.Random(0, 0.6f));
            var first = plant.Vertices.Count;
            foreach (var end in Ends)
            {
                // Leaning the normals outwards lights a fruit partly by its place on the crown;
                // the colour runs from 0.85 below to 1.15 on top.
                plant.Add(place + (end * size), end + (way * 0.5f), colour * (1 + (0.15f * end.Y)), 1, 0.6f);
            }

            for (var side = 0; side < 4; side++)
            {
                // The modulo closes the circle: side 3 joins vertices 4 and 1.
                plant.Face(first, first + 1 + side, first + 1 + ((side + 1) % 4));
                plant.Face(first + 5, first + 1 + side, first + 1 + ((side + 1) % 4));
            }
        }
    }
}
