namespace Bramblemane.Modelling;

/// <summary>
/// A tree, bush, flower, tuft or stone, built of pieces that carry their colours with them. It has no bones: the wind
/// moves it, and thousands of it are drawn at once, so every level of detail counts its points.
/// </summary>
public sealed class Plant : Part
{
    /// <summary>How many levels of detail it has.</summary>
    public int Levels = 3;

    public int Seed = 1;

    [Required]
    public List<PlantPiece> Of = [];

    public override MeshData[] Shape(Rig? rig)
    {
        var levels = new MeshData[Levels];
        Parallel.For(0, Levels, level =>
        {
            var growing = new Growing(new Random(Seed), Levels == 1 ? 0 : level);
            foreach (var piece in Of)
            {
                piece.Grow(growing);
            }

            levels[level] = Finish(growing.Vertices, growing.Corners);
        });
        return levels;
    }
}

public abstract class PlantPiece
{
    public abstract void Grow(Growing plant);
}

/// <summary>A plant's mesh while its pieces add to it.</summary>
public sealed class Growing(Random random, int level)
{
    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Corners { get; } = [];

    /// <summary>0 is the finest.</summary>
    public int Level => level;

    public float Random(float least, float most) => least + ((most - least) * random.NextSingle());

    public Vector3 Random(Vector3 most) => new(Random(-most.X, most.X), Random(-most.Y, most.Y), Random(-most.Z, most.Z));

    /// <param name="open">How much light reaches it, from 0 to 1.</param>
    /// <param name="loose">How far the wind moves it.</param>
    /// <param name="own">How much it takes of the single plant's own tint.</param>
    public int Add(Vector3 place, Vector3 normal, Vector3 colour, float open = 1, float loose = 0, float own = 0)
    {
        Vertices.Add(new MeshVertex
        {
            Position = place,
            Rest = place,
            Normal = Vector3.Normalize(normal),
            Texture = new Vector2(loose, own),
            Paint = Byte4.FromShares(new Vector4(colour, open)),
            Weights = new Byte4(255, 0, 0, 0),
        });
        return Vertices.Count - 1;
    }

    /// <summary>Adds a triangle whose outside is where its first corner's normal points.</summary>
    public void Face(int first, int second, int third)
    {
        var turned = Vector3.Cross(Vertices[second].Position - Vertices[first].Position, Vertices[third].Position - Vertices[first].Position);
        Corners.AddRange(Vector3.Dot(turned, Vertices[first].Normal) >= 0 ? [first, second, third] : [first, third, second]);
    }

    public static Vector3 ToVector(Rgba colour) => new(colour.R, colour.G, colour.B);
}
