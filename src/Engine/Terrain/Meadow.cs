/*
 * Picks the tufts to be drawn for a pass and paints them in two ways: as meshes in several levels
 * and, if the growth names a far model, as pictures. Choose walks the beds around the eye, has
 * BedAt grow missing ones, and sorts their tufts into _chosen and _pictured; PaintPictures and
 * PaintMeshes draw these lists and empty them. Choose therefore needs both paint calls after it,
 * or tufts pile up and are drawn again. Chances come from a spot's place on the grid, so a dropped
 * bed grows back the same.
 */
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

    /// <summary>The share of the range within which single blades stand before the pictures of turf.</summary>
    private const float BladeRange = 0.32f;

    /// <summary>The shares of the range at which the first and the second level of a flower end.</summary>
    private const float FineRange = 0.2f, MiddleRange = 0.36f;

    /// <summary>No tuft or picture of size 1 reaches further from its foot.</summary>
    private const float Reach = 0.7f;

    private readonly PlantSoil _soil;
    private readonly ModelMesh[] _meshes;
    private readonly List<Plant>[][] _chosen;
    private readonly List<Plant> _pictured = [];
    private readonly PlantPortrait? _portrait;
    private readonly Dictionary<(int Column, int Row), Bed> _beds = [];
    private (int Column, int Row)[] _order = [];

    public Meadow(PlantSoil soil)
    {
        _soil = soil;
        _meshes = [.. soil.Growth.Models.Select(name => ModelMesh.Of(Models.Find(name)!.Parts[0]))];
        _chosen = [.. _meshes.Select(mesh => mesh.Levels.Select(_ => new List<Plant>()).ToArray())];
        if (soil.Growth.Far.Length > 0 && Models.Find(soil.Growth.Far) is { } far)
        {
            _portrait = PlantPortrait.Of(ModelMesh.Of(far.Parts[0]));
        }
    }

    private bool IsGrass => _soil.Growth.Kind == GrowthKind.Grass;

    /// <summary>
    /// Where there are pictures, the meshes get only 0.32 of the range: 16 metres out of 50.
    /// </summary>
    private Thinning ForMeshes => _portrait is null
        ? new(Detail.GrassRange, Share, Share * FarShare)
        : new(Detail.GrassRange * BladeRange, Share, Share * FarShare);

    private Thinning ForPictures => new(Detail.GrassRange, Share * PictureShare, Share * FarShare * PictureShare);

    private float Share => IsGrass ? Detail.GrassShare : 1;

    public void Prepare() => _portrait?.Prepare();

    public void Choose(PaintPass pass)
    {
        if (pass.IsAerial)
        {
            return;
        }

        var eye = new Vector2(pass.View.Position.X, pass.View.Position.Z);
        foreach (var place in BedsAround(eye, Detail.GrassRange))
        {
            var min = new Vector2(place.Column, place.Row) * BedWidth;
            var nearest = Vector2.Distance(eye, Vector2.Clamp(eye, min, min + new Vector2(BedWidth)));
            // A bed is grown only once it is in range, yet before the frustum is asked, because
            // its box needs the heights of its tufts.
            if (nearest < Detail.GrassRange && BedAt(place, min) is var bed && pass.Frustum.Meets(bed.Box))
            {
                Choose(pass, bed, eye, nearest);
            }
        }
    }

    public void PaintPictures(PaintPass pass)
    {
        // The span looks straight into the list's own storage, so the list may be emptied only
        // after drawing.
        _portrait?.Draw(pass, CollectionsMarshal.AsSpan(_pictured), ForPictures);
        _pictured.Clear();
    }

    public void PaintMeshes(PaintPass pass)
    {
        var program = pass.Use("tuft", "plant");
        program.Set("wind", IsGrass ? 0.07f : 0.05f);
        program.Set("translucency", IsGrass ? 0.25f : 0.1f);
        ForMeshes.Apply(program);
        Raylib_cs.Rlgl.DisableBackfaceCulling();
        for (var kind = 0; kind < _meshes.Length; kind++)
        {
            for (var level = 0; level < _chosen[kind].Length; level++)
            {
                pass.PaintPlants(_meshes[kind].Levels[level], CollectionsMarshal.AsSpan(_chosen[kind][level]));
                _chosen[kind][level].Clear();
            }
        }
    }

    /// <summary>Near ones first, so that they hide what lies behind before it is painted.</summary>
    private IEnumerable<(int Column, int Row)> BedsAround(Vector2 eye, float range)
    {
        // Floor rather than a plain cast, so that -3 falls in bed -1; a cast would put it in bed 0
        // together with 3.
        var here = (Column: (int)MathF.Floor(eye.X / BedWidth), Row: (int)MathF.Floor(eye.Y / BedWidth));
        // A range of 50 gives 7: 6 whole beds, and one more because the eye may stand anywhere in
        // its own. That makes 15 by 15 steps, sorted once and kept until the range needs another
        // number.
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

    private void Choose(PaintPass pass, Bed bed, Vector2 eye, float nearest)
    {
        var (meshes, pictures, frustum) = (ForMeshes, _portrait is null ? default : ForPictures, pass.Frustum);
        // Measured at the bed's nearest point, this is the highest share a tuft in it can reach,
        // as long as shares fall with distance. Tufts are sorted by chance, so the first one at or
        // above it ends the search: at 0.5, chances of 0.1, 0.4 and 0.7 stop at the third.
        var most = MathF.Max(meshes.ShareAt(nearest), pictures.ShareAt(nearest));
        for (var kind = 0; kind < _meshes.Length; kind++)
        {
            foreach (ref readonly var plant in bed.Tufts[kind].AsSpan())
            {
                if (plant.Chance >= most)
                {
                    break;
                }

                if (!frustum.Meets(plant.Foot, Reach * plant.Size))
                {
                    continue;
                }

                var distance = Vector2.Distance(eye, new Vector2(plant.Foot.X, plant.Foot.Z));
                // The two tests are independent, so one tuft may be drawn both as a picture and as
                // a mesh.
                if (plant.Chance < pictures.ShareAt(distance))
                {
                    _pictured.Add(plant);
                }

                if (plant.Chance < meshes.ShareAt(distance))
                {
                    _chosen[kind][LevelAt(distance / Detail.GrassRange, _chosen[kind].Length)].Add(plant);
                }
            }
        }
    }

    /// <summary>
    /// A quarter of the range gives level 1, but a mesh with a single level stays at 0.
    /// </summary>
    private static int LevelAt(float shareOfRange, int levels) =>
        Math.Min(shareOfRange < FineRange ? 0 : shareOfRange < MiddleRange ? 1 : 2, levels - 1);

    private Bed BedAt((int Column, int Row) place, Vector2 min)
    {
        if (_beds.TryGetValue(place, out var bed))
        {
            return bed;
        }

        if (_beds.Count >= BedsKept)
        {
            // All beds go at once; those still needed are grown again when next asked for.
            _beds.Clear();
        }

        return _beds[place] = Grow(place, min);
    }

    private Bed Grow((int Column, int Row) place, Vector2 min)
    {
        var growth = _soil.Growth;
        // Spacing 0.3 gives 26 spots a side; spacing above 8 still gives one.
        var across = Math.Max(1, (int)(BedWidth / growth.Spacing));
        var grown = new List<Plant>[_meshes.Length];
        for (var index = 0; index < grown.Length; index++)
        {
            grown[index] = [];
        }

        // Starting from the ground at the corner gives a bed without tufts a proper box as well.
        var low = _soil.Heights.HeightAt(min.X, min.Y);
        var high = low;
        for (var spot = 0; spot < across * across; spot++)
        {
            // Spots are counted across the whole land, so neighbouring beds never share a number:
            // with 26 spots a side, bed column 2 starts at 52. The last argument of ChanceAt tells
            // the draws for one spot apart.
            var (column, row) = ((place.Column * across) + (spot % across), (place.Row * across) + (spot / across));
            var point = min + (new Vector2(spot % across + _soil.ChanceAt(column, row, 0), spot / across + _soil.ChanceAt(column, row, 1)) * (BedWidth / across));
            if (!_soil.Area.Contains(point) || !_soil.Takes(point, _soil.ChanceAt(column, row, 2)))
            {
                continue;
            }

            var size = growth.Scale.X + ((growth.Scale.Y - growth.Scale.X) * _soil.ChanceAt(column, row, 3));
            // The 0.999 keeps a chance of 1 from pointing past the last model: with 3 models it
            // gives 2.997, so 2.
            var kind = (int)(_soil.ChanceAt(column, row, 4) * 0.999f * grown.Length);
            var plant = _soil.Root(point, size, _soil.ChanceAt(column, row, 5), _soil.ChanceAt(column, row, 6), _soil.ChanceAt(column, row, 7));
            (low, high) = (MathF.Min(low, plant.Foot.Y), MathF.Max(high, plant.Foot.Y));
            grown[kind].Add(plant);
        }

        // Reach leaves room above the highest foot. The loop in Choose that stops early relies on
        // this order by chance.
        return new Bed(
            new Bounds(new Vector3(min.X, low, min.Y), new Vector3(min.X + BedWidth, high + Reach, min.Y + BedWidth)),
            [.. grown.Select(kind => kind.OrderBy(plant => plant.Chance).ToArray())]);
    }

    /// <summary>The tufts of each kind stand in the order in which they hold out against the distance.</summary>
    private sealed record Bed(Bounds Box, Plant[][] Tufts);
}
