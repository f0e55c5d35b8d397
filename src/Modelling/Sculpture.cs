namespace Bramblemane.Modelling;

/// <summary>One model as an artist describes it; each becomes a model file of the same name.</summary>
public sealed class Sculpture : DataAsset
{
    /// <summary>The bones it moves with; a thing that never moves needs none.</summary>
    public Rig? Rig;

    public Dictionary<string, Part> Parts = [];

    /// <summary>The movements that belong to this model's rig.</summary>
    public Repertoire? Moves;

    /// <summary>Other proportions than the rig's own, by bone; for bodies that wear what was made for the plain rig.</summary>
    public Dictionary<string, Build> Build = [];

    /// <summary>How this body holds itself, added to all its movements.</summary>
    public Dictionary<string, Sway> Posture = [];

    /// <summary>The length of its steps compared with the plain rig's.</summary>
    public float Stride = 1;

    /// <summary>How long its movements take compared with how they were written; small animals are quick.</summary>
    public float Tempo = 1;

    protected override void Check(ContentCheck check) =>
        check.Require(Build.Count == 0 || Parts.Count == 0, nameof(Build), "skins are made for the plain rig and worn by the others");

    public ModelFile Bake()
    {
        var parts = Parts.Select(part => new ModelPart(part.Key, part.Value.Material, part.Value.Shape(Rig))).ToArray();
        if (Rig is null)
        {
            return new ModelFile(parts, null, []);
        }

        var rig = Build.Count == 0 ? Rig : Rig.Reshaped(Build);
        if (rig != Rig && Moves is not null)
        {
            rig = Rig.Reshaped(Build, lift: -Moves.Hover(Rig, rig));
        }

        return new ModelFile(parts, rig.Skeleton, Moves?.Perform(Rig, rig, this) ?? []);
    }
}

/// <summary>A piece of a model with a surface of its own.</summary>
public abstract class Part
{
    /// <summary>The kind of surface; what its paint means is up to the material.</summary>
    [Required]
    public string Material = "";

    /// <summary>The meshes from the finest level to the coarsest.</summary>
    public abstract MeshData[] Shape(Rig? rig);

    protected static MeshData Finish(IReadOnlyCollection<MeshVertex> vertices, IReadOnlyCollection<int> corners)
    {
        if (vertices.Count > ushort.MaxValue)
        {
            throw new InvalidDataException($"A mesh may have {ushort.MaxValue} points, this one has {vertices.Count}.");
        }

        // One such point spoils the box around the model, which is then never drawn.
        if (vertices.Any(vertex => float.IsNaN(vertex.Position.LengthSquared())))
        {
            throw new InvalidDataException("A point of it is nowhere; a strap or lock may run straight towards what it lies on.");
        }

        return new MeshData([.. vertices], [.. corners.Select(corner => (ushort)corner)]);
    }
}
