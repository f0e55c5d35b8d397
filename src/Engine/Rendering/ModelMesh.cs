using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>A part of a model made ready for drawing: its box and its levels of detail. All who show the part share it.</summary>
internal sealed class ModelMesh
{
    private static readonly ConditionalWeakTable<ModelPart, ModelMesh> Known = [];

    public ModelMesh(params MeshData[] levels)
    {
        Levels = [.. levels.Select(level => new GpuMesh(level))];
        Box = levels.Length == 0 || levels[0].Vertices.Length == 0 ? default : levels[0].Vertices.Aggregate(
            new Bounds(levels[0].Vertices[0].Position, levels[0].Vertices[0].Position),
            (box, vertex) => new Bounds(Vector3.Min(box.Min, vertex.Position), Vector3.Max(box.Max, vertex.Position)));
        Balls = levels.Length == 0 ? [] : BoneBall.Around(levels[0].Vertices);
    }

    public GpuMesh[] Levels { get; }

    /// <summary>A ball for each bone, around all the points that it has a share in, while the model rests.</summary>
    public BoneBall[] Balls { get; }

    public Bounds Box { get; }

    public MeshFaces Faces => field ??= new MeshFaces(Levels[0].Data);

    public static ModelMesh Of(ModelPart part) => Known.GetValue(part, static part => new ModelMesh(part.Levels));

    /// <summary>The number of the level that is fine enough for something of this size at this distance.</summary>
    /// <param name="finestRange">Stands in for <see cref="Detail.ModelRange"/> as the reach of the finest level.</param>
    public int LevelNumber(float radius, float distance, float? finestRange = null)
    {
        var finest = radius * (finestRange ?? Detail.ModelRange);
        var middle = radius * MathF.Max(Detail.ModelRange * 2.6f, finestRange is null ? 0 : Detail.LeastMiddleBodyRange);
        var level = distance < finest ? 0 : distance < middle ? 1 : 2;
        return Math.Min(level, Levels.Length - 1);
    }
}
