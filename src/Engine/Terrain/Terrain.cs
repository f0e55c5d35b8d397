using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The land of an area: its ground, water and plants, made from a <see cref="Landscape"/>. Whoever stands, walks or rolls
/// on it asks it for heights or takes the whole field.
/// </summary>
[CreationOrder(-90)]
public sealed class Terrain : Component, IPreparesInBackground
{
    private static readonly List<Terrain> Lands = [];

    private LandModel? _model;

    static Terrain() => RunStatics.Register(Lands.Clear);

    /// <summary>The land that appeared last, or null.</summary>
    public static Terrain? Current => Lands.Count > 0 ? Lands[^1] : null;

    [Authored]
    [Required]
    public Landscape? Landscape { get; private set; }

    /// <summary>Heights of the whole land that is seen, the border included.</summary>
    public HeightField Heights => Model.Heights;

    /// <summary>The part of it that can be entered.</summary>
    public Rect Area => new(-Model.Land.Size.X / 2, -Model.Land.Size.Y / 2, Model.Land.Size.X, Model.Land.Size.Y);

    /// <summary>Everything that grows or lies there and cannot be walked through: its foot, and its radius.</summary>
    public IReadOnlyList<(Vector3 Foot, float Radius)> Obstacles => Model.Plants.Obstacles;

    internal IEnumerable<(ModelMesh Mesh, Plant Plant)> Standing(bool seesThroughTrees) => Model.Plants.Standing(seesThroughTrees);

    internal (Vector3 Center, float Width) Shaded =>
        (new Vector3(0, HeightAt(0, 0), 0), new Vector2(Area.Width, Area.Height).Length() + 10);

    private LandModel Model => _model
        ?? throw new InvalidOperationException($"{this} has no landscape to show.");

    public static SceneObject Create(Landscape landscape)
    {
        var made = SceneObject.Create(landscape.Name);
        made.Add(new Terrain { Landscape = landscape });
        return made;
    }

    /// <summary>Works a land out on another thread before it is needed, and allocates its shadow maps. Without a window nobody waits for it.</summary>
    public static void PrepareAhead(Landscape landscape) => Display.Rehearse(() =>
    {
        Task.Run(() => LandModel.Of(landscape));
        SunShadow.Allocate();
    });

    /// <summary>The place itself, or the one above it that is so high over the land. For views, which must never be in a hill.</summary>
    public static Vector3 KeepAbove(Vector3 place, float metres) => Current is { } terrain
        ? place with { Y = MathF.Max(place.Y, terrain.HeightAt(place.X, place.Z) + metres) }
        : place;

    public float HeightAt(float x, float z) => Heights.HeightAt(x, z);

    public Vector3 NormalAt(float x, float z) => Heights.NormalAt(x, z);

    /// <summary>What a foot treads on there.</summary>
    public Soil SoilAt(float x, float z) => Model.Shape.PaintAt(x, z).Soil;

    /// <summary>The cell of the ground's picture there, or the nearest one.</summary>
    public (int Column, int Row) CellAt(float x, float z) => Model.Paint.CellAt(x, z);

    /// <summary>How much of a cell each <see cref="Soil"/> covers, in their order.</summary>
    public Vector4 SoilsOf(int column, int row) => Model.Paint.SoilsOf(column, row);

    /// <summary>The height of the water's surface above this point of the ground, or null on dry land.</summary>
    public float? WaterAt(float x, float z)
    {
        var still = Model.Shape.WaterAt(x, z) is { Distance: < 0.5f } water ? water.Level : float.MinValue;
        var surface = MathF.Max(still, Model.Sea?.SurfaceAt(x, z) ?? float.MinValue);
        return surface > HeightAt(x, z) ? surface : null;
    }

    /// <summary>The colour that the ground is painted in there, from 0 to 1 each.</summary>
    internal Vector3 ColourAt(float x, float z)
    {
        var paint = Model.Paint.At(x, z);
        return new Vector3(paint.X, paint.Y, paint.Z);
    }

    internal void Prepare(PaintPass pass) => Model.Plants.Prepare(pass.IsAerial);

    internal void PaintGround(PaintPass pass)
    {
        Model.Ground.Paint(pass);
        VideoDriver.BeginFilling();
    }

    /// <summary>The plants that are flat pictures: few corners, and many pixels.</summary>
    internal void PaintPictures(PaintPass pass) => Model.Plants.PaintPictures(pass);

    /// <summary>The near plants, after <see cref="PaintPictures"/>: many corners, and few pixels.</summary>
    internal void PaintFine(PaintPass pass) => Model.Plants.PaintMeshes(pass);

    internal void PaintWater(PaintPass pass)
    {
        Model.Sea?.Paint(pass);
        Model.Water.Paint(pass);
    }

    internal void PaintShadows(PaintPass pass) => Model.Plants.PaintShadows(pass);

    void IPreparesInBackground.WorkAhead()
    {
        if (Landscape is not null)
        {
            LandModel.Of(Landscape);
        }
    }

    protected internal override void OnWake()
    {
        if (Landscape is null)
        {
            return;
        }

        _model = LandModel.Enter(Landscape);
        LandBody.Build(this, _model);

        // Components that wake after it in the same scene already ask it for heights.
        Appear();
        LandBody.Furnish(this, _model);
    }

    protected internal override void OnEnable()
    {
        if (_model is not null && Current != this)
        {
            Appear();
        }
    }

    protected internal override void OnDisable() => Lands.Remove(this);

    protected internal override void OnDestroy() => Lands.Remove(this);

    private void Appear()
    {
        Lands.Remove(this);
        Lands.Add(this);
        SunShadow.Forget();
    }
}
