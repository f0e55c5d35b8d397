using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>Three rows of a matrix: what a shader needs to put a mesh in its place.</summary>
internal readonly record struct Placement(Vector4 X, Vector4 Y, Vector4 Z)
{
    public static Placement Of(in Matrix4x4 world) => new(
        new Vector4(world.M11, world.M21, world.M31, world.M41),
        new Vector4(world.M12, world.M22, world.M32, world.M42),
        new Vector4(world.M13, world.M23, world.M33, world.M43));
}

/// <summary>
/// One frame while it is drawn, of a camera or of the shadows that the sun throws. Equal meshes are gathered for one instanced draw call and drawn
/// together.
/// </summary>
internal sealed class PaintPass(View view, LightMood light, float blend, bool hasShadows = true, bool isShadow = false)
{
    /// <summary>Shaders know only the seconds of the current hour: larger numbers are too coarse for them.</summary>
    public const int Hour = 3600;

    /// <summary>Not 0: a texture that is first made in the middle of a pass empties that slot, and a portrait has only the one pass.</summary>
    private const int NoiseSlot = 13;

    private const int FixedShadowSlot = 1;
    private const int MovingShadowSlot = 2;
    private const int FirstMaterialSlot = 3;

    /// <summary>Of a camera that sees 50 degrees.</summary>
    private const float UsualZoom = 2.1445f;

    private const float HazeHeight = 40;

    private static readonly Dictionary<(GpuMesh Mesh, Material Material), Batch> Batches = [];
    private static readonly GpuMesh Quad = new(new MeshData([Corner(-1, -1), Corner(-1, 1), Corner(1, -1), Corner(1, 1)], [0, 1, 2, 2, 1, 3]));
    private static int _lastNumber;

    private readonly int _number = ++_lastNumber;

    /// <summary>In the order of their first mesh, which is the nearest: what it hides needs no colour.</summary>
    private readonly List<Batch> _gathered = [];

    private readonly SeenLamps _lamps = new(hasShadows && !isShadow && light.Night > 0 ? Lamp.Seen(new Frustum(view.ViewProjection), view.Position) : []);

    static PaintPass() => RunStatics.Register(Forget);

    public View View => view;

    public Frustum Frustum { get; } = new(view.ViewProjection);

    public LightMood Light => light;

    /// <summary>Looks down from high above, as a map does: all but grass is drawn, coarsely, and no upright picture can stand in for it.</summary>
    public bool IsAerial => AboveHaze > 0;

    /// <summary>How much of the way between the last two steps is over.</summary>
    public float Blend => blend;

    /// <summary>Only the outlines count, as the sun sees them.</summary>
    public bool IsShadow => isShadow;

    /// <summary>There the pictures of the sun's shadows still hold the last land.</summary>
    public bool IsIndoors { get; init; }

    /// <summary>See <see cref="Camera.Clearance"/>.</summary>
    public float Clearance { get; init; }

    public Vector3 LookedAt { get; init; }

    /// <summary>Of the picture as it will be shown.</summary>
    public int PixelsHigh { get; init; } = Display.Picture.Height;

    /// <summary>Everything solid is drawn, and shaders can read how far away it is.</summary>
    public bool KnowsDepth { get; set; }

    /// <summary>While it is set, meshes are drawn with this instead of their own materials.</summary>
    public Material? Instead { get; set; }

    /// <summary>Haze lies low, so the way down to it does not count.</summary>
    private float AboveHaze { get; } = isShadow || !hasShadows || view.Forward.Y > -0.5f || Terrain.Current is not { } land
        ? 0
        : MathF.Max(0, view.Position.Y - land.HeightAt(view.Position.X, view.Position.Z) - HazeHeight);

    /// <summary>
    /// Drops all that was drawn so far: the lists kept for it would keep the meshes and materials of a scene that is
    /// gone.
    /// </summary>
    public static void Forget() => Batches.Clear();

    /// <summary>The level of detail for something of this size there.</summary>
    public GpuMesh Choose(ModelMesh mesh, float radius, Vector3 place, bool isBody = false) =>
        isShadow ? mesh.Levels[^1] : mesh.Levels[mesh.LevelNumber(radius, DistanceTo(place), isBody ? Detail.BodyRange(PixelsHigh) : null)];

    /// <summary>How far away something looks: a long lens brings it nearer, a flat frame shows all at one distance.</summary>
    public float DistanceTo(Vector3 place)
    {
        if (IsAerial)
        {
            return Detail.SmallRange;
        }

        var far = UsualZoom / view.Projection.M22;
        return view.Projection.M34 == 0 ? far : far * Vector3.Distance(place, view.Position);
    }

    /// <param name="bounds">The box around it in the world.</param>
    public void Add(GpuMesh mesh, Material material, in Matrix4x4 world, Bounds bounds)
    {
        if (!Batches.TryGetValue((mesh, material), out var batch))
        {
            Batches.Add((mesh, material), batch = new Batch(mesh, material));
        }

        if (batch.Pass != _number)
        {
            (batch.Pass, batch.Lamps) = (_number, 0);
            batch.Places.Clear();
            _gathered.Add(batch);
        }

        batch.Places.Add(Placement.Of(world));
        batch.Lamps |= _lamps.Reaching(bounds);
        Note(mesh, world);
    }

    /// <summary>Draws what was gathered since the last call.</summary>
    public void PaintGathered()
    {
        foreach (var batch in _gathered)
        {
            Use("rigid", batch.Material, batch.Lamps);
            batch.Mesh.DrawInstances<Placement>(CollectionsMarshal.AsSpan(batch.Places));
            batch.Pass = 0;
        }

        _gathered.Clear();
    }

    /// <summary>The lamps whose light may fall on a renderer, for <see cref="PaintSkinned"/>.</summary>
    public int LampsOn(Renderer renderer) => _lamps.IsEmpty ? 0 : _lamps.Reaching(renderer.Bounds);

    public void PaintSkinned(GpuMesh mesh, Material material, in Matrix4x4 world, ReadOnlySpan<Vector4> bones, int lamps)
    {
        var program = Use("skinned", material, lamps);
        var place = Placement.Of(world);
        program.Set("placeX", place.X);
        program.Set("placeY", place.Y);
        program.Set("placeZ", place.Z);
        program.Set("bones", bones);
        mesh.Draw();
        Note(mesh, world);
    }

    /// <summary>Draws a piece of the land, whose corners say where in the world they lie, with the current program.</summary>
    public void PaintLand(GpuMesh mesh)
    {
        mesh.Draw();
        Note(mesh, Matrix4x4.Identity);
    }

    /// <summary>Draws a mesh once for each plant with the current program.</summary>
    public void PaintPlants(GpuMesh mesh, ReadOnlySpan<Plant> plants)
    {
        mesh.DrawInstances(plants);
        if (DrawnMesh.Notes is null)
        {
            return;
        }

        foreach (var plant in plants)
        {
            Note(mesh, plant.World);
        }
    }

    /// <summary>Draws flat frames of one texture, the last one on top.</summary>
    public void PaintPictures(Texture texture, ReadOnlySpan<PictureQuad> quads)
    {
        if (quads.IsEmpty)
        {
            return;
        }

        Use("quad", "quad").Set("image", FirstMaterialSlot, texture.Id);
        Rlgl.DisableBackfaceCulling();
        Quad.DrawInstances(quads);
    }

    /// <summary>Makes the material's program for this kind of mesh current, with all its values.</summary>
    public ShaderProgram Use(string vertexShader, Material material, int lamps = SeenLamps.All)
    {
        material = Instead ?? material;
        var program = Use(vertexShader, material.Shader, lamps);
        if (!isShadow)
        {
            material.Apply(program, FirstMaterialSlot);
        }

        if (material.IsTwoSided)
        {
            Rlgl.DisableBackfaceCulling();
        }
        else
        {
            Rlgl.EnableBackfaceCulling();
        }

        return program;
    }

    /// <summary>Makes a program current and tells it of camera and light, unless it knows already.</summary>
    public ShaderProgram Use(string vertexShader, string fragmentShader, int lamps = SeenLamps.All)
    {
        var program = isShadow ? ShaderProgram.Of(vertexShader, ShadowOf(fragmentShader)) : ShaderProgram.Of(vertexShader, fragmentShader, light.Night > 0);
        program.Use();
        if (program.PreparedForPass != _number)
        {
            (program.PreparedForPass, program.KnownLamps) = (_number, null);
            Prepare(program);
        }

        if (program.KnownLamps != lamps)
        {
            program.KnownLamps = lamps;
            _lamps.Apply(program, lamps);
        }

        return program;
    }

    public static Vector3 ToVector(Rgba colour) => new(colour.R, colour.G, colour.B);

    private static string ShadowOf(string fragmentShader) => fragmentShader == "portrait" ? "portraitshadow" : "shadow";

    private static MeshVertex Corner(float x, float y) => new() { Position = new Vector3(x, y, 0) };

    private void Note(GpuMesh mesh, in Matrix4x4 world) => DrawnMesh.Notes?.Add(new DrawnMesh(mesh.Data, world, isShadow));

    private void Prepare(ShaderProgram program)
    {
        program.Set("viewProjection", view.ViewProjection);
        program.Set("cameraPosition", view.Position);
        program.Set("time", (float)(Clock.Time % Hour));
        program.Set("shadowHeights", SunShadow.Heights);
        GlobalShaderValues.Apply(program);
        if (isShadow)
        {
            return;
        }

        if (KnowsDepth)
        {
            SceneDepth.Apply(program, view);
        }

        var ambient = Vector3.Lerp(Vector3.One, ToVector(Daylight.Ambient), GlobalShaderValues.GetNumber(Daylight.AmbientSwitch));
        program.Set("sunDirection", light.SunDirection);
        program.Set("sunLight", light.SunLight);
        program.Set("skyLight", light.SkyLight * ambient);
        program.Set("groundLight", light.GroundLight * ambient);
        program.Set("hazeColour", ToVector(light.Haze));
        program.Set("hazeDepth", light.HazeDepth + new Vector3(AboveHaze * 1.5f, 0, 0));
        program.Set("night", light.Night);
        program.Set("cloudShadows", light.CloudShadows);
        program.Set("clearance", Clearance);
        program.Set("toLookedAt", LookedAt - view.Position);
        program.Set("noise", NoiseSlot, NoiseTexture.Picture.Id);

        // Portraits with a light of their own stand outside the world and its shadows.
        var (fixedShadow, movingShadow) = hasShadows && !IsIndoors ? (SunShadow.Fixed, SunShadow.Moving) : (SunShadow.None, SunShadow.None);
        program.Set("fixedSun", fixedShadow.ToSun);
        program.Set("movingSun", movingShadow.ToSun);
        program.Set("fixedShadow", FixedShadowSlot, fixedShadow.Picture.Id);
        program.Set("movingShadow", MovingShadowSlot, movingShadow.Picture.Id);
    }

    /// <summary>Equal meshes of one material, and the lamps that reach any of them. It outlives the pass that fills it, to save its list.</summary>
    private sealed record Batch(GpuMesh Mesh, Material Material)
    {
        public List<Placement> Places { get; } = [];

        public int Lamps { get; set; }

        public int Pass { get; set; }
    }
}
