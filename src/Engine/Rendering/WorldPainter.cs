/*
 * Turns what each active camera sees into a frame, on the screen or in the camera's target.
 * PaintAll calls Paint for one camera after another; Paint picks an intermediate picture, sorts
 * the visible renderers into shared lists, clears the frame, draws the world in a fixed order and
 * copies the intermediate picture to where it belongs. The lists and the wading flag are static
 * and hold only for the camera that Choose last ran for. Drawing changes graphics settings that
 * flat pictures share, so each way through Paint that draws ends in HandBack.
 */
using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// Draws what the cameras see. What has many pixels comes first, so that it is filled in while the many corners of animals
/// and plants are placed, and walls come before the woods and the sky that they hide. Water and whatever shines through come last.
/// </summary>
internal static class WorldPainter
{
    /// <summary>
    /// Rlgl's own numbers for the side to leave out, not OpenGL's constants.
    /// </summary>
    private const int CullFront = 0;
    private const int CullBack = 1;

    /// <summary>Pictures up to this size are drawn twice as large and shrunk.</summary>
    private const int LargestPortrait = 700;

    /// <summary>Of a table, a horse or a piece of fence.</summary>
    private const float SmallRadius = 2.2f;

    /// <summary>Further away, nobody sees water lap round legs.</summary>
    private const float WadingRange = 22;

    /// <summary>
    /// The distances in these three lists are squared, which sorts the same without a root; compare
    /// them only with squared ranges.
    /// </summary>
    private static readonly List<(Renderer Renderer, float Distance)> Paving = [];
    private static readonly List<(Renderer Renderer, float Distance)> Solid = [];
    private static readonly List<(Renderer Renderer, float Distance)> Transparent = [];
    /// <summary>
    /// Renderers with a second material. Each is in one of the three lists above as well, and is
    /// painted again after them.
    /// </summary>
    private static readonly List<Renderer> Twice = [];
    /// <summary>
    /// Cameras with a target go through Portrait instead, so they leave the frame that
    /// TryCopyLastFrame reads from here untouched.
    /// </summary>
    private static readonly ScreenPicture Screen = new();
    private static readonly ScreenPicture Portrait = new();
    /// <summary>
    /// Stopwatch's count when the last picture began, or 0 before a run's first, so that the gap
    /// between two runs is not taken for one slow picture.
    /// </summary>
    private static long _lastPicture;
    private static bool _isSomeoneWading;

    /// <summary>Whose last frame <see cref="Screen"/> still holds.</summary>
    private static Camera? _cameraOnScreen;

    /// <summary>Takes part in a run with a window: what moves is remembered step by step.</summary>
    public static void BeginRun()
    {
        StepLoop.AddSystem(StepPhase.Layout, () =>
        {
            Camera.RememberPlaces();
            Renderer.RememberPlaces();
            BonePalette.RememberPoses();
        });
        Display.AddDrawer(0, PaintAll);
        (_lastPicture, _cameraOnScreen) = (0, null);
    }

    /// <summary>Draws one camera into its target or onto the screen.</summary>
    public static void Paint(Camera camera, float blend)
    {
        camera.RaiseBeforeRender();
        // Both events are raised without a window too, so what hangs on them still runs; only the
        // drawing falls away.
        if (!Display.HasWindow)
        {
            camera.RaiseAfterRender();
            return;
        }

        // Raylib gathers flat drawing in a batch. It has to go out before framebuffer and settings
        // change, or it would end up in this camera's frame.
        Rlgl.DrawRenderBatchActive();
        if (camera.Still is { } still)
        {
            // A still takes the place of the whole world: with blending and depth test off it
            // simply overwrites the frame, and the lists are not filled.
            Begin(camera, through: null);
            Rlgl.DisableDepthTest();
            Rlgl.DisableColorBlend();
            ScreenQuad.Draw(still, "copy", program => program.Set("part", Vector2.One));
            Rlgl.DisableFramebuffer();
            HandBack();
            camera.RaiseAfterRender();
            return;
        }

        var view = camera.ViewAt(blend);
        // A camera with a light of its own is lit by that instead of the daylight, and gets no
        // shadows.
        var pass = new PaintPass(view, camera.Light ?? Daylight.Current, blend, hasShadows: camera.Light is null)
        {
            IsIndoors = !camera.ShowsSky && Terrain.Current is null,
            Clearance = camera.Clearance,
            LookedAt = camera.LookedAt,
            PixelsHigh = camera.Target?.Height ?? Display.Picture.Height,
        };

        // Making a frame ends the drawing into another, so those of the shadows have to be there before.
        SunShadow.Allocate();
        if (camera.Light is null && camera.ShowsSky)
        {
            Terrain.Current?.Prepare(pass);
            SetUp(isSolid: false);
            SunShadow.Update(view, blend);
        }

        var through = ChoosePicture(camera);
        // Has to come before Begin, which asks NeedsDepth and so reads what is found here.
        Choose(camera, pass);
        Begin(camera, through);
        PaintWorld(camera, pass, through);
        if (through is not null)
        {
            ShowThrough(camera, camera.Grading is { } grading ? through.GradedBy(grading) : through);
        }

        // Only a camera that went through Screen takes over. One drawn into a target or straight
        // onto the screen leaves that picture, and so its owner, as they were.
        _cameraOnScreen = through == Screen ? camera : _cameraOnScreen;
        camera.Target?.ForgetPixels();
        Rlgl.DisableFramebuffer();
        HandBack();
        camera.RaiseAfterRender();
    }

    /// <summary>False when another camera has been drawn since, or none was.</summary>
    public static bool TryCopyLastFrame(Camera camera, RenderTexture target)
    {
        if (camera != _cameraOnScreen || !Display.HasWindow)
        {
            return false;
        }

        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(target.Framebuffer);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
        Screen.Show("copy");
        target.ForgetPixels();
        Rlgl.DisableFramebuffer();
        HandBack();
        return true;
    }

    private static void PaintAll(float blend)
    {
        var now = System.Diagnostics.Stopwatch.GetTimestamp();
        // A run's first picture has no predecessor to be measured from. Later ones are timed from
        // start to start, so the work between two pictures counts as well.
        if (_lastPicture != 0)
        {
            Detail.Follow(System.Diagnostics.Stopwatch.GetElapsedTime(_lastPicture, now).TotalSeconds);
        }

        _lastPicture = now;
        // A copy, because the events raised in Paint may change the set of cameras. For the same
        // reason each is asked whether it is active just before its turn.
        foreach (var camera in Camera.All.ToArray())
        {
            if (camera.IsActiveAndEnabled)
            {
                Paint(camera, blend);
            }
        }
    }

    /// <summary>What a camera's frame goes through to get smooth edges; null for what fills only a part.</summary>
    private static ScreenPicture? ChoosePicture(Camera camera)
    {
        // Grading is applied only on the way out of an intermediate picture, so a camera that
        // fills a part is drawn without it.
        if (camera.Viewport.Size != Vector2.One)
        {
            return null;
        }

        // On the screen, a camera with neither sky nor grading is drawn straight onto what is
        // there, which Begin may then keep.
        return camera.Target is not null ? Portrait : camera.ShowsSky || camera.Grading is not null ? Screen : null;
    }

    /// <summary>
    /// Asked in Begin and again in PaintWorld, which must get the same answer; Twice and the wading
    /// flag may not change in between.
    /// </summary>
    private static bool NeedsDepth(Camera camera) => camera.RendersDepth || Twice.Count > 0 || _isSomeoneWading;

    /// <summary>
    /// The longer side decides: a target of 400 by 700 is drawn at twice its size, one of 400 by
    /// 701 at its own. On the screen, Detail sets the scale.
    /// </summary>
    private static float ScaleOf(Camera camera) => camera.Target is not { } target
        ? Detail.Sharpness
        : Math.Max(target.Width, target.Height) <= LargestPortrait ? 2 : 1;

    private static void ShowThrough(Camera camera, ScreenPicture picture)
    {
        if (camera.Target is { } target)
        {
            Rlgl.EnableFramebuffer(target.Framebuffer);
            Rlgl.Viewport(0, 0, target.Width, target.Height);
            picture.Show("copy");
            return;
        }

        Rlgl.DisableFramebuffer();
        var (x, y, width, height) = Display.Picture;
        // OpenGL counts from the bottom, Display.Picture from the top. With a window 1080 high, a
        // picture 1000 high that starts at 30 gets 1080 - 30 - 1000 = 50.
        Rlgl.Viewport(x, Raylib.GetRenderHeight() - y - height, width, height);
        picture.Show("smooth");
    }

    private static void Begin(Camera camera, ScreenPicture? through)
    {
        var (x, y, width, height) = Display.Picture;
        if (camera.Target is { } target)
        {
            (x, y, width, height) = (0, 0, target.Width, target.Height);
        }

        if (through is not null)
        {
            (x, y) = (0, 0);
            (width, height) = through.Begin(width, height, ScaleOf(camera), NeedsDepth(camera));
        }
        else if (camera.Target is not null)
        {
            Rlgl.EnableFramebuffer(camera.Target.Framebuffer);
        }
        else
        {
            y = Raylib.GetRenderHeight() - y - height;
        }

        // The camera's viewport is given in shares of the frame, counted from the bottom left. In
        // a frame of 1280 by 720 at the origin, a corner at (0.5, 0.5) with size (0.5, 0.5) gives
        // left 640, bottom 360 and 640 by 360 pixels.
        var (left, bottom) = (x + (int)(camera.Viewport.X * width), y + (int)(camera.Viewport.Y * height));
        var (across, up) = ((int)(camera.Viewport.Width * width), (int)(camera.Viewport.Height * height));
        Rlgl.Viewport(left, bottom, across, up);

        var background = Byte4.FromShares(camera.Background);
        // Such a camera lies over what others drew. The colour mask is shut while clearing, so
        // that only the old depth is wiped.
        var keepsWhatIsThere = camera.Target is null && !camera.ShowsSky && background.W == 0;
        // Clearing takes no notice of the viewport; without the scissor it would wipe the whole
        // frame, other cameras' parts included.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, bottom, across, up);
        // With the depth mask shut, clearing would leave the old depth in place.
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(!keepsWhatIsThere, !keepsWhatIsThere, !keepsWhatIsThere, !keepsWhatIsThere);
        Rlgl.ClearColor(background.X, background.Y, background.Z, background.W);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableScissorTest();
    }

    private static void PaintWorld(Camera camera, PaintPass pass, ScreenPicture? through)
    {
        SetUp(isSolid: true);
        // Stays null for a camera with a Subject or one that does not see the terrain, and then
        // each terrain step below is skipped.
        var terrain = camera.Subject is null && Terrain.Current is { } current && camera.Sees(current.SceneObject) ? current : null;

        PaintPaving(pass);

        // The paper around a map and the rock of a cave hide much of the ground.
        if (pass.IsAerial || terrain?.Landscape?.Cave is not null)
        {
            PaintSolid(pass, bodies: false);
            terrain?.PaintGround(pass);
        }
        else
        {
            terrain?.PaintGround(pass);
            PaintSolid(pass, bodies: false);
        }

        terrain?.PaintPictures(pass);
        if (camera.ShowsSky)
        {
            PaintSky(pass);
        }

        VideoDriver.BeginFilling();
        PaintSolid(pass, bodies: true);
        terrain?.PaintFine(pass);

        // The copy is made when all solid things are in and nothing see-through is yet. Later
        // programs can read it while the frame's own depth stays in use for testing.
        if (through is not null && NeedsDepth(camera))
        {
            through.CopyDepth();
            pass.KnowsDepth = true;
        }

        Rlgl.EnableColorBlend();

        // Colours mix as usual, and what is drawn into a clear frame keeps its full strength.
        const int SourceAlpha = 0x0302, OneMinusSourceAlpha = 0x0303, One = 1, Add = 0x8006;
        // The factors only take effect with the SetBlendMode that follows, so keep this order.
        // Strength has its own factors: 0.5 drawn onto 0 gives 0.5 * 1 + 0 = 0.5, where the
        // colours' factors would give 0.25.
        Rlgl.SetBlendFactorsSeparate(SourceAlpha, OneMinusSourceAlpha, One, OneMinusSourceAlpha, Add, Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
        terrain?.PaintWater(pass);
        // From here on things are tested against the depth but leave none, so that one see-through
        // thing does not cut a hole into another.
        Rlgl.DisableDepthMask();
        // The list runs from near to far; mixing colours needs the furthest first, so it is read
        // backwards.
        for (var index = Transparent.Count - 1; index >= 0; index--)
        {
            var renderer = Transparent[index].Renderer;
            Guard.Run(renderer, () => renderer.Paint(pass));
            // Sent off after each renderer, not once at the end as with solid things, or the order
            // from far to near would be lost.
            pass.PaintGathered();
        }

        PaintSecondMaterials(pass);
        CanvasSystem.PaintWorld(camera, pass);
        // HandBack does not open the depth mask again, so it must not stay shut here.
        Rlgl.EnableDepthMask();
    }

    /// <summary>Ahead of the ground, which then needs no colour beneath it.</summary>
    private static void PaintPaving(PaintPass pass)
    {
        foreach (var (renderer, _) in Paving)
        {
            Guard.Run(renderer, () => renderer.Paint(pass));
        }

        pass.PaintGathered();
    }

    private static void PaintSolid(PaintPass pass, bool bodies)
    {
        foreach (var (renderer, _) in Solid)
        {
            // Means (renderer is SkinnedRenderer) == bodies. The two calls in PaintWorld, one with
            // each value, together draw each entry once.
            if (renderer is SkinnedRenderer == bodies)
            {
                Guard.Run(renderer, () => renderer.Paint(pass));
            }
        }

        pass.PaintGathered();
        VideoDriver.BeginFilling();
    }

    private static void PaintSecondMaterials(PaintPass pass)
    {
        // Any entry in Twice makes NeedsDepth true, so this only turns away cameras that are drawn
        // without an intermediate picture.
        if (!pass.KnowsDepth)
        {
            return;
        }

        Rlgl.DisableDepthTest();
        foreach (var renderer in Twice)
        {
            pass.Instead = renderer.SecondMaterial;
            Guard.Run(renderer, () => renderer.Paint(pass));
            pass.PaintGathered();
        }

        // The same pass goes on to the canvases, which must not inherit the last second material.
        pass.Instead = null;
        Rlgl.EnableDepthTest();
    }

    private static void Choose(Camera camera, PaintPass pass)
    {
        Paving.Clear();
        Solid.Clear();
        Transparent.Clear();
        Twice.Clear();
        _isSomeoneWading = false;
        foreach (var renderer in Renderer.AllShown)
        {
            if (!camera.Sees(renderer.SceneObject))
            {
                continue;
            }

            // From so high above, people and animals are specks.
            if (pass.IsAerial && renderer is SkinnedRenderer && pass.View.Position.Y - renderer.Transform.Position.Y > Detail.SmallRange)
            {
                continue;
            }

            var bounds = renderer.Bounds;
            if (pass.Frustum.Meets(bounds) && !IsLostInHaze(bounds, pass))
            {
                var distance = Vector3.DistanceSquared(bounds.Center, pass.View.Position);
                (renderer.IsTransparent ? Transparent : renderer.IsPaving ? Paving : Solid).Add((renderer, distance));
                if (renderer.SecondMaterial is not null)
                {
                    Twice.Add(renderer);
                }

                // The distance is squared, hence 22 * 22 = 484. The water is looked up last, and
                // so only for bodies that are near.
                _isSomeoneWading |= renderer is SkinnedRenderer && distance < WadingRange * WadingRange && camera.ShowsSky && IsInWater(bounds);
            }
        }

        // Near ones first, so that the depth test can drop the pixels they hide before those are
        // coloured.
        Solid.Sort(static (left, right) => left.Distance.CompareTo(right.Distance));
        Transparent.Sort(static (left, right) => left.Distance.CompareTo(right.Distance));
    }

    /// <summary>
    /// Without a terrain the left side is null, and comparing null gives false: nobody wades.
    /// </summary>
    private static bool IsInWater(Bounds bounds) =>
        Terrain.Current?.WaterAt(bounds.Center.X, bounds.Center.Z) > bounds.Min.Y;

    /// <summary>
    /// M34 is 0 in a parallel projection, where nothing is left out for its distance. Size is half
    /// the box's diagonal: half sizes of (1, 1, 1) give 1.73 and count as small, (2, 1, 1) give
    /// 2.45 and do not.
    /// </summary>
    private static bool IsLostInHaze(Bounds bounds, PaintPass pass) =>
        pass.View.Projection.M34 != 0 && bounds.HalfSize.Length() < SmallRadius && pass.DistanceTo(bounds.Center) > Detail.SmallRange;

    private static void PaintSky(PaintPass pass)
    {
        // The program needs the way back from the screen into the world. A view that cannot be
        // inverted gets no sky, and its background stays.
        if (!Matrix4x4.Invert(pass.View.ViewProjection, out var toWorld))
        {
            return;
        }

        var program = pass.Use("screen", "sky");
        program.Set("toWorld", toWorld);
        program.Set("zenith", PaintPass.ToVector(pass.Light.Zenith));
        program.Set("horizon", PaintPass.ToVector(pass.Light.Horizon));
        program.Set("glow", pass.Light.Glow);
        program.Set("cloudLight", PaintPass.ToVector(pass.Light.CloudLight));
        program.Set("cloudShade", PaintPass.ToVector(pass.Light.CloudShade));
        var skyline = Terrain.Current?.Landscape?.Skyline ?? Skyline.Usual;
        skyline.Crests.Apply(program);
        program.Set("hills", new Vector4(PaintPass.ToVector(skyline.Colour), skyline.SinksSouth));
        if (pass.IsAerial && Terrain.Current?.Landscape is { } land)
        {
            // From above there is no haze to hide where the land ends, so it seems to go on. Above a cave there is rock.
            var ground = land.Cave is null ? land.Colours.Grass : land.Colours.Stone;
            // The root is taken for each colour channel: light of 0.25 leaves half of the ground's
            // colour.
            program.Set("hazeColour", PaintPass.ToVector(ground) * Vector3.SquareRoot(pass.Light.SkyLight + (pass.Light.SunLight * 0.55f)));
        }

        ScreenQuad.Draw();
    }

    /// <summary>
    /// Needed before each round of world drawing, since HandBack leaves blending on and the other
    /// side culled.
    /// </summary>
    private static void SetUp(bool isSolid)
    {
        Rlgl.DisableColorBlend();
        if (isSolid)
        {
            Rlgl.EnableDepthTest();
        }
        else
        {
            Rlgl.DisableDepthTest();
        }

        // Our triangles run clockwise, because our axes are left-handed.
        Rlgl.SetCullFace(CullFront);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Restores the settings that drawing flat pictures relies on.</summary>
    public static void HandBack()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetCullFace(CullBack);
        Rlgl.EnableBackfaceCulling();
        // Cameras leave the viewport on their own part or target, while flat pictures are laid out
        // over the whole window.
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }
}
