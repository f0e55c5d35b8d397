using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>
/// Grass or flowers around the camera. They grow in square beds when the camera first comes near, always the same, and
/// thin out with the distance.
/// </summary>
internal sealed class Meadow : IPlantLayer
{
    private const float BedWidth = 8;
    private const int BedsKept = 600;

    /// <summary>The share of all tufts that still stands at the end of the range.</summary>
    private const float FarShare = 0.4f;

    /// <summary>A picture of turf covers more ground than a single tuft.</summary>
    private const float PictureShare = 0.62f;

    private readonly PlantSoil _soil;
    private readonly ModelMesh[] _meshes;
    private readonly List<Plant>[] _near;
    private readonly List<Plant>[] _far;
    private readonly PlantPortrait? _portrait;
    private (int Column, int Row)[] _order = [];
    private readonly Dictionary<(int Column, int Row), Bed> _beds = [];

    public Meadow(PlantSoil soil)
    {
        _soil = soil;
        _meshes = [.. soil.Growth.Models.Select(name => ModelMesh.Of(Models.Find(name)!.Parts[0]))];
        _near = [.. _meshes.Select(_ => new List<Plant>())];
        _far = [.. _meshes.Select(_ => new List<Plant>())];
        if (soil.Growth.Far.Length > 0 && Models.Find(soil.Growth.Far) is { } far)
        {
            _portrait = new PlantPortrait(ModelMesh.Of(far.Parts[0]));
        }
    }

    public void Prepare() => _portrait?.Prepare();

    public void Paint(PaintPass pass)
    {
        var isGrass = _soil.Growth.Kind == GrowthKind.Grass;
        var range = Detail.GrassRange;
        var share = isGrass ? Detail.GrassShare : 1;
        var eye = new Vector2(pass.View.Position.X, pass.View.Position.Z);
        foreach (var place in BedsAround(eye, range))
        {
            Choose(pass, eye, place, range, share);
        }

        var program = pass.Use("plant", "plant");
        program.Set("wind", isGrass ? 0.07f : 0.05f);
        program.Set("translucency", isGrass ? 0.25f : 0.1f);
        program.Set("groundNormal", 1f);
        program.Set("range", range);
        program.Set("share", new Vector2(share, share * FarShare));
        Raylib_cs.Rlgl.DisableBackfaceCulling();
        for (var index = 0; index < _meshes.Length; index++)
        {
            _meshes[index].Levels[0].DrawInstances<Plant>(CollectionsMarshal.AsSpan(_near[index]));
            _near[index].Clear();
            if (_portrait is null)
            {
                _meshes[index].Levels[^1].DrawInstances<Plant>(CollectionsMarshal.AsSpan(_far[index]));
                _far[index].Clear();
            }
        }

        if (_portrait is not null)
        {
            foreach (var far in _far)
            {
                _portrait.Draw(pass, CollectionsMarshal.AsSpan(far), range, new Vector2(share, share * FarShare) * PictureShare);
                far.Clear();
            }
        }
    }

    /// <summary>Near ones first, so that they hide what lies behind before it is painted.</summary>
    private IEnumerable<(int Column, int Row)> BedsAround(Vector2 eye, float range)
    {
        var here = (Column: (int)MathF.Floor(eye.X / BedWidth), Row: (int)MathF.Floor(eye.Y / BedWidth));
        var reach = (int)(range / BedWidth) + 1;
        if (_order.Length != ((2 * reach) + 1) * ((2 * reach) + 1))
        {
            var across = (2 * reach) + 1;
            _order = [.. Enumerable.Range(0, across * across)
                .Select(index => ((index % across) - reach, (index / across) - reach))
                .OrderBy(step => (step.Item1 * step.Item1) + (step.Item2 * step.Item2))];
        }

        return _order.Select(step => (here.Column + step.Column, here.Row + step.Row));
    }

    private void Choose(PaintPass pass, Vector2 eye, (int Column, int Row) place, float range, float share)
    {
        var min = new Vector2(place.Column, place.Row) * BedWidth;
        var nearest = Vector2.Distance(eye, Vector2.Clamp(eye, min, min + new Vector2(BedWidth)));
        if (nearest > range)
        {
            return;
        }

        if (!_beds.TryGetValue(place, out var bed))
        {
            if (_beds.Count >= BedsKept)
            {
                _beds.Clear();
            }

            _beds.Add(place, bed = Grow(place, min));
        }

        if (bed.Tufts.All(tufts => tufts.All.Length == 0) || !pass.Frustum.Meets(bed.Box))
        {
            return;
        }

        var standing = share * (1 + ((FarShare - 1) * nearest / range));
        var isNear = nearest < range * 0.22f;
        for (var index = 0; index < _meshes.Length; index++)
        {
            if (isNear)
            {
                _near[index].AddRange(bed.Tufts[index].Standing(standing));
            }

            // Pictures of turf fill the ground between single blades, too.
            if (!isNear || _portrait is not null)
            {
                _far[index].AddRange(bed.Tufts[index].Standing(_portrait is null ? standing : standing * PictureShare));
            }
        }
    }

    private Bed Grow((int Column, int Row) place, Vector2 min)
    {
        var growth = _soil.Growth;
        var across = Math.Max(1, (int)(BedWidth / growth.Spacing));
        var grown = new List<Plant>[_meshes.Length];
        for (var index = 0; index < grown.Length; index++)
        {
            grown[index] = [];
        }

        var (low, high) = (float.MaxValue, float.MinValue);
        for (var spot = 0; spot < across * across; spot++)
        {
            var (column, row) = ((place.Column * across) + (spot % across), (place.Row * across) + (spot / across));
            var point = min + (new Vector2(spot % across + _soil.ChanceAt(column, row, 0), spot / across + _soil.ChanceAt(column, row, 1)) * (BedWidth / across));
            if (!_soil.Area.Contains(point) || !_soil.Takes(point, _soil.ChanceAt(column, row, 2)))
            {
                continue;
            }

            var size = growth.Scale.X + ((growth.Scale.Y - growth.Scale.X) * _soil.ChanceAt(column, row, 3));
            var kind = (int)(_soil.ChanceAt(column, row, 4) * 0.999f * grown.Length);
            var plant = _soil.Root(point, size, _soil.ChanceAt(column, row, 5), _soil.ChanceAt(column, row, 6), _soil.ChanceAt(column, row, 7));
            (low, high) = (MathF.Min(low, plant.Foot.Y), MathF.Max(high, plant.Foot.Y));
            grown[kind].Add(plant);
        }

        return new Bed(
            new Bounds(new Vector3(min.X, low, min.Y), new Vector3(min.X + BedWidth, high + 0.7f, min.Y + BedWidth)),
            [.. grown.Select(kind => new Tufts([.. kind.OrderBy(plant => plant.Chance)]))]);
    }

    private sealed record Bed(Bounds Box, Tufts[] Tufts);

    /// <summary>In the order in which they give way.</summary>
    private sealed record Tufts(Plant[] All)
    {
        public ReadOnlySpan<Plant> Standing(float share) => All.AsSpan(0, Math.Min(All.Length, (int)MathF.Ceiling(All.Length * share)));
    }
}
