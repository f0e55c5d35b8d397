using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The land of an area as it is described: relief, ponds and brooks, ways, patches of soil, named places and the rules by
/// which things grow. Points are x and z in metres from the middle of the area.
/// </summary>
public sealed class Landscape : DataAsset
{
    /// <summary>How far the area reaches from west to east and from south to north.</summary>
    [Required]
    public Vector2 Size = new(240, 200);

    /// <summary>How much land is seen around the area that nobody enters.</summary>
    public float Border = 80;

    /// <summary>The distance between two measured heights.</summary>
    public float CellSize = 1.25f;

    public TerrainConverter Converter = new();

    public int Seed = 1;

    public float BaseHeight;

    /// <summary>How much the whole land rises in a metre to the east and to the north.</summary>
    public Vector2 Tilt;

    /// <summary>Waves of the land without a plan.</summary>
    public List<Waves> Relief = [];

    /// <summary>Rounded heights, or hollows when their height is below 0.</summary>
    public List<Hill> Hills = [];

    public List<Bank> Banks = [];

    public List<Terrace> Terraces = [];

    /// <summary>Level places, for houses and gatherings.</summary>
    public List<Clearing> Flats = [];

    /// <summary>How the land rises beyond the area.</summary>
    public Rim Rim = new();

    public Skyline Skyline = new();

    public Sea? Sea;

    public Cave? Cave;

    public List<Pond> Ponds = [];

    public List<Brook> Brooks = [];

    public List<Way> Ways = [];

    /// <summary>Bare or sandy patches.</summary>
    public List<Patch> Patches = [];

    /// <summary>Where the area's landmarks stand. Nothing grows within a place's clear radius.</summary>
    public Dictionary<string, Place> Places = [];

    public GroundColours Colours = new();

    public List<Growth> Growths = [];

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Size is { X: > 0, Y: > 0 }, nameof(Size), "an area needs width and length");
        check.Require(CellSize is >= 0.25f and <= 8, nameof(CellSize), "heights are measured every 0.25 to 8 metres");
        check.Require(Brooks.All(brook => brook.Along.Count > 1), nameof(Brooks), "a brook needs at least two points");
        check.Require(Ways.All(way => way.Along.Count > 1), nameof(Ways), "a way needs at least two points");
        check.Require(Banks.All(bank => bank.Along.Count > 1), nameof(Banks), "a bank needs at least two points");
        check.Require(Sea is null || RunsEast(Sea.Shore), nameof(Sea), "a shore runs from west to east");
        check.Require(Terraces.All(terrace => RunsEast(terrace.Along)), nameof(Terraces), "a terrace runs from west to east");
        check.Require(Skyline.Ridges.Length <= Skyline.MostRidges, nameof(Skyline), $"there is room for {Skyline.MostRidges} ridges");
        foreach (var growth in Growths)
        {
            foreach (var model in growth.Models.Append(growth.Far).Where(model => model.Length > 0))
            {
                check.Require(Models.Exists(model), nameof(Growths), $"there is no model \"{model}\"");
            }
        }
    }

    private static bool RunsEast(List<Vector2> line) => line.Count > 1 && line.Zip(line.Skip(1)).All(pair => pair.First.X < pair.Second.X);
}

/// <summary>Noise of one size: how high its crests are, how far apart, and in how many layers.</summary>
public sealed class Waves
{
    public float Height = 2;
    public float Across = 45;
    public int Layers = 3;
}

public sealed class Hill
{
    public Vector2 At;
    public float Height = 3;

    /// <summary>Half its extent along x and z.</summary>
    public Vector2 Reach = new(20, 20);
}

public sealed class Clearing
{
    public Vector2 At;
    public float Radius = 6;

    /// <summary>The distance over which it passes into the land around.</summary>
    public float Edge = 6;

    /// <summary>Its height; without one it lies as high as the land in its middle.</summary>
    public float? Height;
}

public sealed class Rim
{
    /// <summary>How high the land stands at the end of the border.</summary>
    public float Height = 12;

    /// <summary>How uneven that crest is, from 0 to 1.</summary>
    public float Roughness = 0.6f;

    /// <summary>The shares of its height in the north, east, south and west; below 0 the land falls away there.</summary>
    public Vector4 Sides = Vector4.One;
}

/// <summary>Still water. Its shore is an uneven ellipse.</summary>
public sealed class Pond
{
    public Vector2 At;
    public Vector2 Reach = new(8, 6);
    public float Level;
    public float Depth = 1.1f;

    /// <summary>Share of the reach by which its shore runs in and out.</summary>
    public float Unevenness = 0.1f;
}

/// <summary>Running water from the first point to the last. Each point is x, z and the water's height there.</summary>
public sealed class Brook
{
    public List<Vector3> Along = [];
    public float Width = 3;
    public float Depth = 0.5f;

    /// <summary>Where it can be waded: x, z and radius.</summary>
    public List<Vector3> Fords = [];
}

public enum Soil
{
    Grass,
    Dirt,
    Sand,
    Stone,
}

/// <summary>A trodden or paved way; nothing grows on it.</summary>
public sealed class Way
{
    public string Name = "";
    public List<Vector2> Along = [];
    public float Width = 2.2f;
    public Soil Soil = Soil.Dirt;

    /// <summary>How much of it is left of bare soil; a rarely used way shows grass.</summary>
    public float Wear = 1;
}

public sealed class Patch
{
    public Vector2 At;
    public float Radius = 4;
    public Soil Soil = Soil.Dirt;
    public float Wear = 0.85f;
}

/// <summary>A landmark: a point, and how far around it nothing grows.</summary>
public sealed class Place
{
    public Vector2 At;
    public float Clear;

    /// <summary>How far trees and bushes keep away, where grass and flowers still grow.</summary>
    public float Glade;
}

/// <summary>The colours the ground is painted in.</summary>
public sealed class GroundColours
{
    public Rgba GrassDark = Rgba.Parse("5B893F");
    public Rgba Grass = Rgba.Parse("74A044");
    public Rgba GrassFresh = Rgba.Parse("97B94F");
    public Rgba GrassLight = Rgba.Parse("BBC862");
    public Rgba Straw = Rgba.Parse("C9C871");
    public Rgba Dirt = Rgba.Parse("B08F62");
    public Rgba DirtLight = Rgba.Parse("D3B685");
    public Rgba Sand = Rgba.Parse("CDBB8A");
    public Rgba Stone = Rgba.Parse("A9A397");
    public Rgba Bed = Rgba.Parse("5F7F6A");

    /// <summary>How plainly pebbles show in bare soil, from 0 to 1.</summary>
    public float Grit = 1;
}

/// <summary>A rule by which one kind of plant, or stones, are scattered over the land.</summary>
public sealed class Growth
{
    /// <summary>The models it chooses from, each as often as it is named.</summary>
    [Required]
    public string[] Models = [];

    public GrowthKind Kind = GrowthKind.Tree;

    /// <summary>For grass: a model whose picture stands for a tuft and its neighbours from a few steps away.</summary>
    public string Far = "";

    /// <summary>The distance between two, if there is room for all.</summary>
    public float Spacing = 6;

    /// <summary>Smallest and largest size.</summary>
    public Vector2 Scale = new(0.9f, 1.3f);

    /// <summary>How much their colours differ.</summary>
    public float Variety = 0.08f;

    /// <summary>Colours to choose from; without any the model's own.</summary>
    public Rgba[] Tints = [];

    /// <summary>They stand in groups so far across; 0 spreads them evenly.</summary>
    public float Groups;

    /// <summary>The share of the land that the groups cover.</summary>
    public float Share = 1;

    /// <summary>How far they keep from ways, and from the water's edge; below 0 lets them stand in it.</summary>
    public float FromWays = 2;

    public float FromWater = 1;

    /// <summary>How far they may grow from water, for reeds; 0 means anywhere.</summary>
    public float WithinWater;

    /// <summary>Between these distances inside (above 0) and outside (below 0) the area's edge.</summary>
    public Vector2 Inside = new(-1000, 1000);

    /// <summary>If there are any, it grows only in these circles of x, z and radius, or along <see cref="Lines"/>.</summary>
    public List<Vector3> Within = [];

    /// <summary>Hedges and avenues: each point is x, z and the half width there.</summary>
    public List<List<Vector3>> Lines = [];

    /// <summary>The colour that the ground takes where it grows, as strongly as its alpha: so a drift is seen from afar.</summary>
    public Rgba? Stain;

    /// <summary>How far away it is still drawn; without one as far as its kind is.</summary>
    public float? Range;

    /// <summary>Single ones placed by hand: x, z and size.</summary>
    public List<Vector3> Stands = [];

    /// <summary>The radius of what one cannot walk through, at size 1.</summary>
    public float Trunk;
}

/// <summary>How a growth is drawn and how much it may cost.</summary>
public enum GrowthKind
{
    /// <summary>Seen from everywhere, throws shadows.</summary>
    Tree,

    /// <summary>Seen from near and middle distances.</summary>
    Bush,

    /// <summary>Stones take no part in the wind.</summary>
    Stone,

    /// <summary>Only around the camera, coloured like the ground it grows on.</summary>
    Grass,

    /// <summary>As grass, in colours of its own.</summary>
    Flower,
}
