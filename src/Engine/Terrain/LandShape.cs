/*
 * Builds a height in layers: RawHeight gives the land with waves, hills, rim, sea shore, banks and
 * terraces, and HeightAt then levels flats, digs ponds, cuts brooks and lifts a cave's floor.
 * PaintAt lays colours on in the same manner, one coat after another. Both measure distances to
 * lines that the constructor prepares. These arrays match the lists in Landscape by index, so the
 * lists must not change once a LandShape exists. Its fields are set only in the constructor, so
 * queries share no changing state.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>Works out height, water and soil of a landscape at any point. Safe to ask from many threads.</summary>
internal sealed class LandShape
{
    private const float BankReach = 9;

    private readonly Landscape _land;
    private readonly Course[] _brooks;
    private readonly Course[] _ways;
    private readonly Course[] _banks;
    private readonly GrowthRegion[] _stains;
    private readonly float _offset;

    public LandShape(Landscape land)
    {
        _land = land;
        _offset = (land.Seed * 17.31f) + 100;
        _brooks = [.. land.Brooks.Select(brook => new Course(brook.Along))];
        _ways = [.. land.Ways.Select(way => new Course([.. way.Along.Select(point => new Vector3(point, 0))]))];
        _banks = [.. land.Banks.Select(bank => new Course(bank.Along))];
        Terraces = [.. land.Terraces.Select(terrace => new Frontier(terrace.Along))];
        Shore = land.Sea is null ? null : new Frontier(land.Sea.Shore);
        // With land seed 2 the third growth gets seed 202. Inserting a growth therefore shifts the
        // seeds of those behind it.
        Regions = [.. land.Growths.Select((growth, index) => new GrowthRegion(growth, (land.Seed * 100) + index))];
        // PaintGrowths takes Stain without asking, so only regions that have one may enter here.
        _stains = [.. Regions.Where(region => region.Growth.Stain is not null)];
    }

    public Landscape Land => _land;

    public Frontier[] Terraces { get; }

    public Frontier? Shore { get; }

    public GrowthRegion[] Regions { get; }

    /// <summary>How far inside the area's edge a point lies; outside it is below 0.</summary>
    public float Inside(float x, float z) => MathF.Min((_land.Size.X / 2) - MathF.Abs(x), (_land.Size.Y / 2) - MathF.Abs(z));

    /// <summary>
    /// The order matters: ponds are dug into levelled flats, and brooks come last because they must
    /// know whether a pond already covers the point.
    /// </summary>
    public float HeightAt(float x, float z)
    {
        var height = RawHeight(x, z);
        foreach (var flat in _land.Flats)
        {
            var distance = Vector2.Distance(flat.At, new Vector2(x, z));
            if (distance < flat.Radius + flat.Edge)
            {
                // With radius 6 and edge 6, the flat counts fully up to 6, and land 12 away is
                // untouched. Without a height it takes RawHeight at its middle, which leaves out
                // other flats, ponds and brooks.
                height = Mix(height, flat.Height ?? RawHeight(flat.At.X, flat.At.Y), Noise.Step(flat.Radius + flat.Edge, flat.Radius, distance));
            }
        }

        var isUnderWater = false;
        foreach (var pond in _land.Ponds)
        {
            var shore = ShoreOf(pond, x, z);
            if (shore < 2.1f)
            {
                // Shore is 1 at the water's edge. The bed is deepest up to 0.55 and climbs to 0.55
                // above the water at 1.35; the next line fades it into the land between 1.15 and
                // 2.1, where the test above ends too.
                var bed = Mix(pond.Level - pond.Depth, pond.Level + 0.55f, Noise.Step(0.55f, 1.35f, shore));
                height = Mix(height, bed, Noise.Step(2.1f, 1.15f, shore));
                isUnderWater |= shore < 1;
            }
        }

        for (var index = 0; index < _brooks.Length; index++)
        {
            // A brook cuts through the shore of a pond, but builds no banks in it.
            var carved = CarveBrook(height, _land.Brooks[index], _brooks[index], x, z);
            height = isUnderWater ? MathF.Min(height, carved) : carved;
        }

        // The floor of a cave turns up into its walls before the roof is too low for anybody.
        return _land.Cave is { } cave ? height + (MathF.Max(1 - cave.Inside(x, z), 0) * 1.5f) : height;
    }

    /// <summary>The height of the water's surface there, and how far the point lies outside the water's edge.</summary>
    public (float Level, float Distance) WaterAt(float x, float z)
    {
        // Without a sea, the largest distance lets any pond or brook win; with no water at all the
        // caller gets these extremes back.
        var nearest = Shore is null ? (Level: float.MinValue, Distance: float.MaxValue) : (Level: _land.Sea!.Level, Distance: Shore.NorthOf(x, z));
        foreach (var pond in _land.Ponds)
        {
            // Turns the pond's relative measure into rough metres by its shorter reach: for 8 by
            // 6, a value of 1.5 gives 3, though along the longer axis the edge is about 4 away.
            var distance = (ShoreOf(pond, x, z) - 1) * MathF.Min(pond.Reach.X, pond.Reach.Y);
            if (distance < nearest.Distance)
            {
                nearest = (pond.Level, distance);
            }
        }

        for (var index = 0; index < _brooks.Length; index++)
        {
            var (distance, level) = _brooks[index].Nearest(x, z);
            distance -= _land.Brooks[index].Width / 2;
            if (distance < nearest.Distance)
            {
                nearest = (level, distance);
            }
        }

        return nearest;
    }

    public bool IsInBrook(float x, float z)
    {
        for (var index = 0; index < _brooks.Length; index++)
        {
            if (_brooks[index].Nearest(x, z).Distance < _land.Brooks[index].Width / 2)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The distance to the edge of the nearest way; below 0 on it.</summary>
    public float ToWay(float x, float z)
    {
        var nearest = float.MaxValue;
        for (var index = 0; index < _ways.Length; index++)
        {
            nearest = MathF.Min(nearest, _ways[index].Nearest(x, z).Distance - (_land.Ways[index].Width / 2));
        }

        return nearest;
    }

    /// <summary>True where a landmark keeps the ground free; grass comes nearer, to <paramref name="share"/> of the distance.</summary>
    public bool IsKeptClear(float x, float z, float share = 1)
    {
        foreach (var place in _land.Places.Values)
        {
            var clear = place.Clear * share;
            // Without the first test, a clear radius below 0 would turn positive when squared.
            if (clear > 0 && Vector2.DistanceSquared(place.At, new Vector2(x, z)) < clear * clear)
            {
                return true;
            }
        }

        return false;
    }

    public bool IsGlade(Vector2 point) => _land.Places.Values.Any(place => Vector2.Distance(place.At, point) < place.Glade);

    /// <summary>The painted colour of the ground, the shares of its soils, and what it mostly is.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public (Vector3 Colour, Vector4 Shares, Soil Soil) PaintAt(float x, float z)
    {
        var coat = new GroundCoat(_land.Colours, x, z, _offset);
        PaintGrowths(ref coat, x, z);
        if (_land.Cave is not null)
        {
            coat.Cover(Soil.Stone, Noise.Step(0.7f, 0.6f, coat.Broad));
            coat.Cover(Soil.Sand, Noise.Step(0.48f, 0.36f, coat.Broad));
        }

        PaintWays(ref coat, x, z);
        PaintPatches(ref coat, x, z);
        // Out at sea and up to twice the beach's depth inland, the beach is painted instead of the
        // banks of ponds and brooks.
        if (Shore?.NorthOf(x, z) is { } inland && inland < _land.Sea!.Beach * 2)
        {
            coat.PaintBeach(inland, _land.Sea.Beach);
        }
        else
        {
            coat.PaintBank(WaterAt(x, z).Distance);
        }

        return (coat.Colour, coat.Shares, coat.Main);
    }

    private void PaintGrowths(ref GroundCoat coat, float x, float z)
    {
        foreach (var region in _stains)
        {
            coat.Stain(region.Growth.Stain!.Value, region.DensityAt(new Vector2(x, z)));
        }
    }

    private void PaintWays(ref GroundCoat coat, float x, float z)
    {
        for (var index = 0; index < _ways.Length; index++)
        {
            var way = _land.Ways[index];
            coat.PaintWay(way, _ways[index].Nearest(x, z).Distance - (way.Width / 2));
        }
    }

    private void PaintPatches(ref GroundCoat coat, float x, float z)
    {
        foreach (var patch in _land.Patches)
        {
            coat.PaintPatch(patch, Vector2.Distance(patch.At, new Vector2(x, z)));
        }
    }

    private static float Mix(float from, float to, float share) => from + ((to - from) * share);

    /// <summary>
    /// The result is 1 at the water's edge and less within. The sines run 3 and 5 whole times
    /// around, so the outline closes without a jump. Their sum stays within 1.6 either way, so an
    /// unevenness of 0.1 changes the reach by at most 16 percent. Past 4 the angle is spared.
    /// </summary>
    private static float ShoreOf(Pond pond, float x, float z)
    {
        var offset = (new Vector2(x, z) - pond.At) / pond.Reach;
        var distance = offset.Length();
        if (distance > 4)
        {
            return distance;
        }

        var angle = MathF.Atan2(offset.Y, offset.X);
        return distance / (1 + (pond.Unevenness * (MathF.Sin((angle * 3) + 1) + (0.6f * MathF.Sin(angle * 5)))));
    }

    private float RawHeight(float x, float z)
    {
        var height = _land.BaseHeight + Vector2.Dot(_land.Tilt, new Vector2(x, z));
        foreach (var waves in _land.Relief)
        {
            height += (Noise.Layered((x / waves.Across) + _offset, (z / waves.Across) + _offset, waves.Layers) - 0.5f) * waves.Height * 2;
        }

        foreach (var hill in _land.Hills)
        {
            var distance = ((new Vector2(x, z) - hill.At) / hill.Reach).Length();
            height += hill.Height * Noise.Step(1, 0, distance);
        }

        var outside = -Inside(x, z);
        // The rim starts 20 metres inside the edge and is full at the end of the border; further
        // in its share is 0, so the noise is spared.
        if (outside > -20)
        {
            var crest = 1 - _land.Rim.Roughness + (2 * _land.Rim.Roughness * Noise.Layered((x / 60) + _offset + 3, (z / 60) + 9, 2));
            height += Noise.Step(-20, _land.Border, outside) * _land.Rim.Height * crest * RimShareAt(x, z);
        }

        if (Shore?.NorthOf(x, z) is { } inland)
        {
            var sea = _land.Sea!;
            // In the sea and up to half the beach's depth inland, a plain slope replaces the land.
            // Banks and terraces are added afterwards, so they keep their height even there.
            height = Mix(sea.Level + (inland * sea.Slope), height, Noise.Step(sea.Beach / 2, sea.Beach * 2, inland));
        }

        return height + BanksAt(x, z) + TerracesAt(x, z);
    }

    private float RimShareAt(float x, float z)
    {
        var (sides, way) = (_land.Rim.Sides, new Vector2(x, z) / _land.Size);
        // 0 due east or west, 1 due north or south, and 0.5 towards a corner, as the point was
        // divided by the size. On the line where x changes sign it is 1, so the switch from west
        // to east makes no step. The small number prevents 0 / 0 in the middle.
        var northward = way.Y * way.Y / MathF.Max(way.LengthSquared(), 1e-6f);
        return Mix(x > 0 ? sides.Y : sides.W, z > 0 ? sides.X : sides.Z, northward);
    }

    private float BanksAt(float x, float z)
    {
        var height = 0f;
        for (var index = 0; index < _banks.Length; index++)
        {
            var (distance, rise) = _banks[index].Nearest(x, z);
            height += rise * Noise.Step(_land.Banks[index].Edge, 0, distance - (_land.Banks[index].Width / 2));
        }

        return height;
    }

    private float TerracesAt(float x, float z)
    {
        const float Ramp = 6, Riser = 0.5f;
        var height = 0f;
        for (var index = 0; index < Terraces.Length; index++)
        {
            var north = Terraces[index].NorthOf(x, z);
            // A terrace climbs within 0.5 on either side of its line, but within 6 on a way, which
            // makes a ramp. Beyond 6 both give the same result, so the search for the nearest way
            // is left out.
            var run = MathF.Abs(north) < Ramp ? Mix(Ramp, Riser, Noise.Step(0.5f, 4, ToWay(x, z))) : Riser;
            height += _land.Terraces[index].Height * Noise.Step(-run, run, north);
        }

        return height;
    }

    private float CarveBrook(float height, Brook brook, Course course, float x, float z)
    {
        var (distance, level) = course.Nearest(x, z);
        var edge = distance - (brook.Width / 2);
        if (edge > BankReach)
        {
            return height;
        }

        var depth = brook.Depth;
        foreach (var ford in brook.Fords)
        {
            // A ford of radius 2 begins to change the depth 3.2 from its middle, and sets it to
            // 0.16 within 1.4.
            depth = Mix(depth, 0.16f, Noise.Step(ford.Z * 1.6f, ford.Z * 0.7f, Vector2.Distance(new Vector2(ford.X, ford.Y), new Vector2(x, z))));
        }

        // A flat bed, a short slope through the water's edge, and a meadow that leans towards the brook.
        var bank = edge < 0.5f
            ? Mix(level - depth, level + 0.12f, Noise.Step(-0.9f, 0.5f, edge))
            : level + 0.12f + (0.5f * Noise.Step(0.5f, 3.5f, edge));
        // Within 2.5 of the water's edge only the bank counts. At BankReach its share has come
        // down to 0, so the early return above leaves no step in the land.
        return Mix(height, bank, Noise.Step(BankReach, 2.5f, edge));
    }
}
