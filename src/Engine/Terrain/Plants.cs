using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>One thing that grows or lies on the ground, as the plant shader reads it.</summary>
internal readonly record struct Plant(Vector3 Foot, float Size, Vector2 Turn, Vector2 Lean, Vector3 Tint, float Chance);

/// <summary>All that is scattered over a land: what is seen from far stands from the start, grass grows where the camera comes.</summary>
internal sealed class Plants
{
    private readonly List<IPlantLayer> _layers = [];

    public Plants(LandShape shape, HeightField heights, GroundPaint paint)
    {
        var seed = shape.Land.Seed * 100;
        var obstacles = new List<(Vector3 Foot, float Radius)>();
        foreach (var growth in shape.Land.Growths)
        {
            var soil = new PlantSoil(shape, heights, paint, growth, seed++);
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

    public void Paint(PaintPass pass)
    {
        foreach (var layer in _layers)
        {
            layer.Paint(pass);
        }
    }

    /// <summary>Takes the pictures that stand in for far plants, once.</summary>
    public void Prepare()
    {
        foreach (var layer in _layers)
        {
            layer.Prepare();
        }
    }

    public void PaintShadows(PaintPass pass)
    {
        foreach (var stand in _layers.OfType<Stand>())
        {
            stand.Paint(pass);
        }
    }
}

internal interface IPlantLayer
{
    void Prepare();

    void Paint(PaintPass pass);
}
