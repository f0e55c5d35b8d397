using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// The sun's shadow map: red where something stands in its way, and in the
/// other channels how high that is, so that one smoothed read tells walls and crowns what is above them. What never moves
/// is drawn into one picture when the sun has wandered; a second, finer one around the camera holds what moves.
/// </summary>
internal sealed class SunShadow
{
    private const int FixedSize = 2048;
    private const int MovingSize = 1024;
    private const float MovingWidth = 30;
    private const float Reach = 400;
    private const float HeightSpan = 60;

    /// <summary>The cosine of the way the sun goes before the shadows of what never moves follow it.</summary>
    private const float LeastWander = 0.99995f;

    private static Vector3 _bakedSun;

    private readonly int _size;
    private RenderTexture? _picture;

    private SunShadow(int size) => _size = size;

    static SunShadow() => RunStatics.Register(Forget);

    /// <summary>The whole area's trees, houses and fences.</summary>
    public static SunShadow Fixed { get; } = new(FixedSize);

    public static SunShadow Moving { get; } = new(MovingSize);

    /// <summary>Sun everywhere.</summary>
    public static SunShadow None { get; } = new(1);

    /// <summary>From the world into the picture, from -1 to 1.</summary>
    public Matrix4x4 ToSun { get; private set; }

    public RenderTexture Picture => _picture ??= new RenderTexture(_size, _size);

    /// <summary>The lowest height that the pictures can hold, and 1 / the span above it.</summary>
    public static Vector2 Heights { get; private set; }

    public static bool IsDrawn => _bakedSun != default;

    /// <summary>Something that never moved is no longer where it was.</summary>
    public static void Forget() => _bakedSun = default;

    /// <summary>Has the driver set the memory of all shadow maps aside, unless it has already.</summary>
    public static void Allocate() => _ = (Fixed.Picture.Id, Moving.Picture.Id, None.Picture.Id);

    /// <summary>Brings both pictures up to date for a view.</summary>
    public static void Update(View view, float blend)
    {
        var light = Daylight.Current;
        if (Vector3.Dot(_bakedSun, light.SunDirection) < LeastWander)
        {
            _bakedSun = light.SunDirection;
            var (center, width) = Terrain.Current is { } terrain ? terrain.Shaded : (Vector3.Zero, 120);
            Heights = new Vector2(center.Y - (HeightSpan * 0.45f), 1 / HeightSpan);
            Fixed.Draw(center, width, light, 1, pass =>
            {
                Terrain.Current?.PaintShadows(pass);
                PaintCasters(pass, isMoving: false);
            });
        }

        var focus = view.Position + (view.Forward with { Y = 0 } * (MovingWidth * 0.4f));
        focus.Y = Terrain.Current?.HeightAt(focus.X, focus.Z) ?? 0;
        Moving.Draw(focus, MovingWidth, light, blend, pass => PaintCasters(pass, isMoving: true));
    }

    private static void PaintCasters(PaintPass pass, bool isMoving)
    {
        foreach (var renderer in Renderer.AllShown)
        {
            if (renderer.CastsShadow && renderer.Moves == isMoving && !renderer.IsTransparent && pass.Frustum.Meets(renderer.Bounds))
            {
                renderer.Paint(pass);
            }
        }

        pass.PaintGathered();
    }

    private void Draw(Vector3 center, float width, LightMood light, float blend, Action<PaintPass> paint)
    {
        var rotation = Turn.Look(-light.SunDirection);

        // Whole pixels at a time, or the edges would crawl when the camera moves.
        var pixel = width / _size;
        var seen = Vector3.Transform(center, Quaternion.Inverse(rotation));
        seen = new Vector3(MathF.Round(seen.X / pixel) * pixel, MathF.Round(seen.Y / pixel) * pixel, seen.Z - Reach);
        var view = new View(Vector3.Transform(seen, rotation), rotation, View.Flat(width / 2, 1, 1, Reach * 2));
        ToSun = view.ViewProjection;

        Rlgl.EnableFramebuffer(Picture.Framebuffer);
        Rlgl.Viewport(0, 0, _size, _size);
        Rlgl.ClearColor(0, 0, 0, 0);

        // Only the ground takes the shadows of what moves, so which of those is on top does not matter.
        if (this == Fixed)
        {
            Rlgl.EnableDepthTest();
        }
        else
        {
            Rlgl.DisableDepthMask();
            Rlgl.DisableDepthTest();
        }

        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();

        // The outermost pixels stay clear: they are what is read beyond the picture.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(1, 1, _size - 2, _size - 2);
        paint(new PaintPass(view, light, blend, isShadow: true));
        Rlgl.DisableScissorTest();
        Rlgl.DisableFramebuffer();
    }
}
