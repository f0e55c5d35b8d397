namespace Bramblemane.Modelling;

/// <summary>One model as an artist describes it; each becomes a model file of the same name.</summary>
public sealed class Sculpture : DataAsset
{
    /// <summary>The bones it moves with; a thing that never moves needs none.</summary>
    public Rig? Rig;

    public Dictionary<string, Part> Parts = [];

    /// <summary>The movements that belong to this model's rig.</summary>
    public Repertoire? Moves;

    public ModelFile Bake() => new(
        [.. Parts.Select(part => new ModelPart(part.Key, part.Value.Material, part.Value.Shape(Rig)))],
        Rig?.Skeleton,
        Moves is null || Rig is null ? [] : Moves.Perform(Rig));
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

        return new MeshData([.. vertices], [.. corners.Select(corner => (ushort)corner)]);
    }
}
