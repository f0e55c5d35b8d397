using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The colliders of a land: its ground for rays, trunks and stones for everything, and water that is too deep to wade for
/// walkers.
/// </summary>
internal static class LandBody
{
    /// <summary>Nobody can leave the area, so nothing further away has to be solid.</summary>
    private const float Margin = 6;

    private const float WadingDepth = 0.42f;
    private const float WaterStrip = 1;
    private const float TrunkHeight = 3;

    /// <summary>A wall hangs from the upper side of its terrace, and stands before the slope that it hides.</summary>
    private const float WallPiece = 3, WallOutside = 0.5f, WallFromWay = 1.2f;

    public static void Build(Terrain terrain, LandModel land)
    {
        var half = (land.Land.Size / 2) + new Vector2(Margin);
        var ground = terrain.Get<GroundCollider>() ?? terrain.SceneObject.Add<GroundCollider>();
        ground.Ground = land.Heights.Part(-half, half);
        if (terrain.SceneObject.Layer == Layers.Default)
        {
            // Queries for the ground use this layer.
            terrain.SceneObject.Layer = Layers.Find("Walkable") ?? Layers.Default;
        }

        var growing = SceneObject.Create("Growing", terrain.Transform);
        foreach (var (foot, radius) in land.Plants.Obstacles)
        {
            if (MathF.Abs(foot.X) < half.X && MathF.Abs(foot.Z) < half.Y)
            {
                growing.Add(new CapsuleCollider
                {
                    Center = foot + new Vector3(0, (TrunkHeight / 2) - 0.3f, 0),
                    Radius = radius,
                    Height = TrunkHeight,
                });
            }
        }

        var water = SceneObject.Create("Deep water", terrain.Transform);
        for (var z = -half.Y; z < half.Y; z += WaterStrip)
        {
            BlockStrip(water, land, half.X, z);
        }
    }

    /// <summary>Sets up what belongs to the land but is drawn as any other model is. The land must have appeared.</summary>
    public static void Furnish(Terrain terrain, LandModel land)
    {
        foreach (var piece in land.Roof)
        {
            SceneObject.Create("Roof", terrain.Transform).Add(new MeshRenderer { Mesh = piece, Materials = [land.Land.Cave!.Rock] });
        }

        foreach (var (terrace, edge) in land.Land.Terraces.Zip(land.Shape.Terraces).Where(pair => pair.First.Wall.Length > 0))
        {
            var stood = false;
            for (var x = terrace.Along[0].X; x < terrace.Along[^1].X; x += WallPiece)
            {
                var (from, to) = (new Vector2(x, edge.ZAt(x) - WallOutside), new Vector2(x + WallPiece, edge.ZAt(x + WallPiece) - WallOutside));
                var stands = MathF.Min(land.Shape.ToWay(from.X, from.Y), land.Shape.ToWay(to.X, to.Y)) > WallFromWay;
                if (stands)
                {
                    var wall = PutOnEdge(terrain, land, terrace.Wall, (from + to) / 2, to - from);
                    wall.Transform.LocalScale = new Vector3(Vector2.Distance(from, to) / WallPiece, 1, 1);
                    wall.Add(new BoxCollider { Center = new Vector3(0, -0.7f, -0.3f), Size = new Vector3(WallPiece, 2.6f, 1.4f) });
                }

                if (stands != stood && terrace.Pier.Length > 0)
                {
                    PutOnEdge(terrain, land, terrace.Pier, from, to - from);
                }

                stood = stands;
            }
        }
    }

    private static SceneObject PutOnEdge(Terrain terrain, LandModel land, string model, Vector2 place, Vector2 way)
    {
        var piece = SceneObject.Create(model, terrain.Transform);
        piece.Transform.SetPose(
            new Vector3(place.X, land.Heights.HeightAt(place.X, place.Y + WallOutside + 1.5f), place.Y), Turn.Look(new Vector3(way.Y, 0, -way.X)));
        piece.Add<MeshRenderer>().Model = model;
        return piece;
    }

    private static void BlockStrip(SceneObject water, LandModel land, float halfWidth, float z)
    {
        float? start = null;
        var surface = 0f;
        for (var x = -halfWidth; x <= halfWidth + WaterStrip; x += WaterStrip / 2)
        {
            var (level, distance) = x > halfWidth ? (0, float.MaxValue) : land.Shape.WaterAt(x, z);
            var isDeep = distance < 0 && level - land.Heights.HeightAt(x, z) > WadingDepth;
            if (isDeep)
            {
                start ??= x;
                surface = level;
                continue;
            }

            if (start is { } from)
            {
                water.Add(new NavigationObstacle
                {
                    // It ends at the surface, so that a bridge can lead over it.
                    Center = new Vector3((from + x) / 2, surface - 1.5f, z),
                    Size = new Vector3(x - from, 3, WaterStrip),
                });
                start = null;
            }
        }
    }
}
