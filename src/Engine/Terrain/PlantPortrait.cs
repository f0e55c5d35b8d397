using System.Numerics;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>A picture of a plant that stands in for it far away, where two triangles look like three thousand.</summary>
internal sealed class PlantPortrait
{
    private const int LongerSide = 512;
    private const int SideFromAbove = 96;

    /// <summary>How far up a plant its picture from above lies.</summary>
    private const float CrownShare = 0.8f;

    /// <summary>Light from everywhere, so that only the plant's own colours are left.</summary>
    private static readonly LightMood Even = new()
    {
        Name = "Even",
        SunLight = Vector3.Zero,
        SkyLight = Vector3.One,
        GroundLight = Vector3.One,
        HazeDepth = Vector3.Zero,
    };

    private static readonly ConditionalWeakTable<ModelMesh, PlantPortrait> Known = [];
    private static readonly ConditionalWeakTable<ModelMesh, PlantPortrait> KnownFromAbove = [];

    private readonly ModelMesh _plant;
    private readonly bool _isFromAbove;
    private readonly Bounds _box;
    private readonly GpuMesh _card;
    private Texture? _picture;

    private PlantPortrait(ModelMesh plant, bool isFromAbove)
    {
        (_plant, _isFromAbove) = (plant, isFromAbove);

        // Seen from any side, it is as wide as its widest.
        var reach = new[] { plant.Box.Max.X, -plant.Box.Min.X, plant.Box.Max.Z, -plant.Box.Min.Z }.Max() * 1.03f;
        _box = new Bounds(new Vector3(-reach, plant.Box.Min.Y, -reach), new Vector3(reach, plant.Box.Max.Y * 1.01f, reach));
        _card = new GpuMesh(new MeshData([Corner(0, 0), Corner(0, 1), Corner(1, 0), Corner(1, 1)], [0, 1, 2, 2, 1, 3]));
    }

    /// <summary>All lands in which a plant grows share its picture.</summary>
    public static PlantPortrait Of(ModelMesh plant) => Known.GetValue(plant, static plant => new PlantPortrait(plant, isFromAbove: false));

    /// <summary>For maps.</summary>
    public static PlantPortrait FromAbove(ModelMesh plant) => KnownFromAbove.GetValue(plant, static plant => new PlantPortrait(plant, isFromAbove: true));

    /// <summary>Takes the picture, before anything else is being drawn.</summary>
    public void Prepare()
    {
        if (_picture is not null)
        {
            return;
        }

        var size = new Vector2(_box.Size.X, _isFromAbove ? _box.Size.Z : _box.Size.Y);
        var pixelsPerMetre = (_isFromAbove ? SideFromAbove : LongerSide) / MathF.Max(size.X, size.Y);
        var (width, height) = (Math.Max(16, (int)(size.X * pixelsPerMetre)), Math.Max(16, (int)(size.Y * pixelsPerMetre)));
        using var target = new RenderTexture(width, height);
        Rlgl.EnableFramebuffer(target.Framebuffer);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.EnableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        var turn = Turn.FromDegrees(new Vector3(_isFromAbove ? 90 : 0, 0, 0));
        var place = _box.Center - Vector3.Transform(new Vector3(0, 0, 50), turn);
        var pass = new PaintPass(new View(place, turn, View.Flat(size.Y / 2, size.X / size.Y, 1, 100)), Even, 1, hasShadows: false);
        var program = pass.Use("plant", "plant");
        program.Set("wind", 0f);
        program.Set("translucency", 0f);
        _plant.Levels[0].DrawInstances<Plant>([new Plant(Vector3.Zero, 1, Vector2.UnitX, Vector2.Zero, Vector3.One, 0)]);
        _picture = new Texture(width, height, FillClearPixels(target.Pixels), hasMipmaps: true) { KeepsPixels = false };
        Rlgl.DisableFramebuffer();
    }

    /// <param name="thinning">For grass; trees and bushes are always there.</param>
    public void Draw(PaintPass pass, ReadOnlySpan<Plant> plants, Thinning? thinning = null)
    {
        if (plants.IsEmpty || _picture is null)
        {
            return;
        }

        var program = pass.Use(_isFromAbove ? "crown" : thinning is null ? "portrait" : "turf", "portrait");
        program.Set("portrait", 3, _picture.Id);
        thinning?.Apply(program);
        Rlgl.DisableBackfaceCulling();
        pass.PaintPlants(_card, plants);
    }

    /// <summary>Gives clear pixels the plant's usual colour, or its outline would darken in the distance.</summary>
    private static byte[] FillClearPixels(byte[] pixels)
    {
        var (red, green, blue, count) = (0L, 0L, 0L, 0L);
        for (var pixel = 0; pixel < pixels.Length; pixel += 4)
        {
            if (pixels[pixel + 3] > 0)
            {
                (red, green, blue, count) = (red + pixels[pixel], green + pixels[pixel + 1], blue + pixels[pixel + 2], count + 1);
            }
        }

        for (var pixel = 0; pixel < pixels.Length && count > 0; pixel += 4)
        {
            if (pixels[pixel + 3] == 0)
            {
                (pixels[pixel], pixels[pixel + 1], pixels[pixel + 2]) = ((byte)(red / count), (byte)(green / count), (byte)(blue / count));
            }
        }

        return pixels;
    }

    private MeshVertex Corner(float right, float up) => new()
    {
        Position = _box.Min + (_box.Size * (_isFromAbove ? new Vector3(right, CrownShare, up) : new Vector3(right, up, 0.5f))),
        Normal = _isFromAbove ? new Vector3((right * 2) - 1, 1.2f, (up * 2) - 1) : new Vector3((right * 2) - 1, (up * 1.6f) - 0.5f, 0),
        Texture = new Vector2(right, up),
    };
}
