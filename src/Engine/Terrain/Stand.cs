/*
 * Places the trees, bushes and stones of one growth when it is built, then sorts them anew for
 * each drawing pass. The constructor roots the authored stands first and scatters the rest over a
 * grid, and both ways end in Add, which hands each plant to one Kind. Choose then fills the lists
 * of each Kind by view, distance and level, and PaintPictures and PaintMeshes draw those lists and
 * empty them. Both must therefore follow a Choose with the same pass before the next Choose, or
 * plants left in a list would be drawn again. Prepare has to run before far plants can show, since
 * a portrait without its picture draws nothing.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>Trees, bushes and stones: each has its place from the start and is drawn as finely as its distance asks for.</summary>
internal sealed class Stand : IPlantLayer
{
    /// <summary>However small a plant is, it is no flat picture while the rider stands among its like.</summary>
    private const float LeastRadius = 2.5f;

    /// <summary>What is lower throws no shadow: in the picture of the whole land's shadows it would be a smudge larger than the thing.</summary>
    private const float LeastShadeHeight = 0.3f;

    private readonly GrowthKind _kind;
    private readonly float _range;
    private readonly Kind[] _kinds;

    public Stand(PlantSoil soil)
    {
        _kind = soil.Growth.Kind;
        // Without a range of its own a tree is drawn at any distance, while bushes and stones end
        // at the small range. Shadow passes don't ask for it.
        _range = soil.Growth.Range ?? (_kind == GrowthKind.Tree ? float.MaxValue : Detail.SmallRange);
        _kinds = [.. soil.Growth.Models.Select(name => new Kind(ModelMesh.Of(Models.Find(name)!.Parts[0]), _kind != GrowthKind.Stone))];
        foreach (var stand in soil.Growth.Stands)
        {
            // An authored stand skips the soil's test and brings its own size as Z. Ten times its
            // place, cut to whole numbers, serves as its cell, so 12.34 gives 123 and its looks
            // stay the same on every run.
            Add(soil, new Vector2(stand.X, stand.Y), stand.Z, (int)(stand.X * 10), (int)(stand.Y * 10));
        }

        Scatter(soil);
    }

    /// <summary>Before a rider it dissolves: see <see cref="Camera.Clearance"/>.</summary>
    public bool Dissolves => _kind is GrowthKind.Tree or GrowthKind.Bush;

    public IEnumerable<Plant> All => _kinds.SelectMany(kind => kind.Plants);

    public IEnumerable<(ModelMesh Mesh, Plant Plant)> Standing => _kinds.SelectMany(kind => kind.Plants, (kind, plant) => (kind.Mesh, plant));

    public void Choose(PaintPass pass)
    {
        foreach (var kind in _kinds)
        {
            kind.Choose(pass, _range);
        }
    }

    public void PaintMeshes(PaintPass pass)
    {
        var program = pass.Use("plant", Dissolves ? "tree" : "plant");
        program.Set("wind", _kind switch { GrowthKind.Tree => 0.10f, GrowthKind.Bush => 0.03f, _ => 0 });
        program.Set("translucency", _kind == GrowthKind.Stone ? 0 : 0.35f);
        // Culling stays as it was last set, and drawing portraits switches it off, so it is set
        // here each time.
        if (_kind == GrowthKind.Stone)
        {
            Raylib_cs.Rlgl.EnableBackfaceCulling();
        }
        else
        {
            Raylib_cs.Rlgl.DisableBackfaceCulling();
        }

        foreach (var kind in _kinds)
        {
            kind.DrawMeshes(pass);
        }
    }

    public void PaintPictures(PaintPass pass)
    {
        foreach (var kind in _kinds)
        {
            kind.DrawPortraits(pass);
        }
    }

    public void Prepare()
    {
        foreach (var kind in _kinds)
        {
            kind.Portrait?.Prepare();
        }
    }

    public void PrepareCrowns() => Array.ForEach(_kinds, kind => kind.Crown.Prepare());

    private void Scatter(PlantSoil soil)
    {
        var growth = soil.Growth;
        var (spacing, area) = (growth.Spacing, soil.Area);
        // Leaves only the authored stands, and keeps a spacing of zero from being divided by
        // below.
        if (spacing <= 0 || growth.Share <= 0)
        {
            return;
        }

        // Only whole cells count: a width of 100 with a spacing of 3 gives 33 columns, and the
        // last metre stays bare.
        var (columns, rows) = ((int)(area.Width / spacing), (int)(area.Height / spacing));
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // One to a cell, never nearer than a third of the spacing to the next.
                var place = area.Min + (new Vector2(
                    column + 0.17f + (0.66f * soil.ChanceAt(column, row, 0)), row + 0.17f + (0.66f * soil.ChanceAt(column, row, 1))) * spacing);
                // Each question number from 0 to 7 settles one thing about a plant. Reusing one
                // would tie two traits together, and one of 16 or more would run into the next
                // seed's numbers.
                if (soil.Takes(place, soil.ChanceAt(column, row, 2)))
                {
                    var size = growth.Scale.X + ((growth.Scale.Y - growth.Scale.X) * soil.ChanceAt(column, row, 3));
                    Add(soil, place, size, column, row);
                }
            }
        }
    }

    private void Add(PlantSoil soil, Vector2 place, float size, int column, int row)
    {
        // The factor keeps a chance of 1 inside the array: with three kinds it gives 2.997, so
        // index 2.
        var kind = _kinds[(int)(soil.ChanceAt(column, row, 4) * 0.999f * _kinds.Length)];
        kind.Plants.Add(soil.Root(place, size, soil.ChanceAt(column, row, 5), soil.ChanceAt(column, row, 6), soil.ChanceAt(column, row, 7)));
    }

    private sealed class Kind(ModelMesh mesh, bool hasPortrait)
    {
        private readonly List<Plant>[] _chosen = [.. mesh.Levels.Select(_ => new List<Plant>())];
        private readonly List<Plant> _far = [];
        private readonly List<float> _distances = [];
        private readonly float _radius = mesh.Box.HalfSize.Length();

        public ModelMesh Mesh => mesh;

        public List<Plant> Plants { get; } = [];

        public PlantPortrait? Portrait { get; } = hasPortrait ? PlantPortrait.Of(mesh) : null;

        public PlantPortrait Crown { get; } = PlantPortrait.FromAbove(mesh);

        public void Choose(PaintPass pass, float range)
        {
            foreach (ref readonly var plant in CollectionsMarshal.AsSpan(Plants))
            {
                var center = plant.Foot + (mesh.Box.Center * plant.Size);
                if (!pass.Frustum.Meets(center, _radius * plant.Size))
                {
                    continue;
                }

                // Here neither range nor distance counts, only height at the plant's own size: a
                // top at 0.5 and a size of 0.5 make 0.25, which throws no shadow. Kinds without a
                // portrait use their second level, or their only one.
                if (pass.IsShadow)
                {
                    // The sun sees pictures, too: their shadows have leaves.
                    if (mesh.Box.Max.Y * plant.Size > LeastShadeHeight)
                    {
                        (Portrait is null ? _chosen[Math.Min(1, _chosen.Length - 1)] : _far).Add(plant);
                    }

                    continue;
                }

                var distance = pass.DistanceTo(center);
                if (distance > range)
                {
                    continue;
                }

                // With a portrait only level 0 is drawn as a mesh, and every coarser level becomes
                // the picture; stones go through all their levels. From the air everything goes to
                // the far list, for its crown.
                var level = mesh.LevelNumber(MathF.Max(_radius, LeastRadius), distance);
                (pass.IsAerial || (Portrait is not null && level > 0) ? _far : _chosen[level]).Add(plant);
            }
        }

        public void DrawMeshes(PaintPass pass)
        {
            for (var level = 0; level < _chosen.Length; level++)
            {
                pass.PaintPlants(mesh.Levels[level], CollectionsMarshal.AsSpan(_chosen[level]));
                _chosen[level].Clear();
            }
        }

        public void DrawPortraits(PaintPass pass)
        {
            // In a wood most of each tree is hidden by nearer ones, and need not be coloured if those come first.
            var eye = pass.View.Position;
            _distances.Clear();
            _far.ForEach(plant => _distances.Add(Vector3.DistanceSquared(plant.Foot, eye)));
            // Sorts the squared distances, which have the same order as the true ones, and moves
            // the plants along with them, so both lists must be equally long.
            CollectionsMarshal.AsSpan(_distances).Sort(CollectionsMarshal.AsSpan(_far));
            (pass.IsAerial ? Crown : Portrait)?.Draw(pass, CollectionsMarshal.AsSpan(_far));
            _far.Clear();
        }
    }
}
