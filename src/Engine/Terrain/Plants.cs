using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>One thing that grows or lies on the ground, as the plant shader reads it.</summary>
internal readonly record struct Plant(Vector3 Foot, float Size, Vector2 Turn, Vector2 Lean, Vector3 Tint, float Chance)
{
    public Matrix4x4 World =>
        Matrix4x4.CreateScale(Size) * Matrix4x4.CreateRotationY(MathF.Atan2(Turn.Y, Turn.X)) * Matrix4x4.CreateTranslation(Foot);
}

/// <summary>All that is scattered over a land: what is seen from far stands from the start, grass grows where the camera comes.</summary>
internal sealed class Plants
{
    private readonly List<IPlantLayer> _layers = [];

    public Plants(LandShape shape, HeightField heights, GroundPaint paint)
    {
        var obstacles = new List<(Vector3 Foot, float Radius)>();
        foreach (var region in shape.Regions)
        {
            var growth = region.Growth;
            var soil = new PlantSoil(shape, heights, paint, region);
            if (growth.Kind is GrowthKind.Grass or GrowthKind.Flower)
            {
                _layers.Add(new Meadow(soil));
                continue;
            }

            var stand = new Stand(soil);
            _layers.Add(stand);
            if (growth.Trunk > 0)
            {
                obstacles.AddRange(stand.All.Select(plant => (plant.Foot, growth.Trunk * plant.Size)));
            }
        }

        Obstacles = obstacles;
    }

    public IReadOnlyList<(Vector3 Foot, float Radius)> Obstacles { get; }

    /// <summary>Stones, and trees and bushes unless one sees through them.</summary>
    public IEnumerable<(ModelMesh Mesh, Plant Plant)> Standing(bool seesThroughTrees) =>
        _layers.OfType<Stand>().Where(stand => !seesThroughTrees || !stand.Dissolves).SelectMany(stand => stand.Standing);

    /// <summary>Chooses what the picture shows of each plant, and draws those that are flat pictures.</summary>
    public void PaintPictures(PaintPass pass)
    {
        foreach (var layer in _layers)
        {
            layer.Choose(pass);
            layer.PaintPictures(pass);
        }
    }

    /// <summary>Draws the rest of what was chosen.</summary>
    public void PaintMeshes(PaintPass pass)
    {
        foreach (var layer in _layers)
        {
            layer.PaintMeshes(pass);
        }
    }

    /// <summary>Takes the pictures that stand in for far plants, once; those from above only when a map needs them.</summary>
    public void Prepare(bool isAerial)
    {
        foreach (var layer in _layers)
        {
            layer.Prepare();
            if (isAerial && layer is Stand stand)
            {
                stand.PrepareCrowns();
            }
        }
    }

    public void PaintShadows(PaintPass pass)
    {
        foreach (var stand in _layers.OfType<Stand>())
        {
            stand.Choose(pass);
            stand.PaintPictures(pass);
            stand.PaintMeshes(pass);
        }
    }
}

internal interface IPlantLayer
{
    void Prepare();

    void Choose(PaintPass pass);

    void PaintPictures(PaintPass pass);

    void PaintMeshes(PaintPass pass);
}
