using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Shows the world from its object's place, looking along its forward axis, on the screen or into a
/// <see cref="Target"/>. Cameras draw in the order of their <see cref="Depth"/>.
/// </summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Active = [];

    private (Vector3 Position, Quaternion Rotation, float FieldOfView) _earlier;
    private (Vector3 Position, Quaternion Rotation, float FieldOfView) _latest;
    private long _latestStep = -1;

    /// <summary>How much is seen from bottom to top, in degrees.</summary>
    [Authored]
    public float FieldOfView { get; set; } = 50;

    [Authored]
    public float Near { get; set; } = 0.2f;

    [Authored]
    public float Far { get; set; } = 900;

    /// <summary>
    /// People and animals that come nearer than this, in metres, dissolve, and trees and bushes a little earlier: they would hide more than
    /// they show. So do trees and bushes before <see cref="LookedAt"/>. 0 is for a view that was chosen for what it shows, as in a film or a portrait.
    /// </summary>
    public float Clearance { get; set; }

    /// <summary>The place that the picture is about; the camera's own when there is none.</summary>
    public Vector3 LookedAt { get; set; }

    /// <summary>Shows things in the same size however far they are.</summary>
    [Authored]
    public bool IsOrthographic { get; set; }

    /// <summary>Half of the visible height of an orthographic camera, in world units.</summary>
    [Authored]
    public float OrthographicSize { get; set; } = 5;

    [Authored]
    public float Depth
    {
        get;
        set
        {
            field = value;
            if (Active.Remove(this))
            {
                TakeTurn();
            }
        }
    }

    /// <summary>The names of the layers it shows; empty shows all.</summary>
    [Authored]
    public string[] ShownLayers { get; set; } = [];

    /// <summary>The layers it shows as bits; see <see cref="Layers.Mask"/>.</summary>
    public int CullingMask { get; set; } = Layers.All;

    /// <summary>When set, it shows this object with all below it and nothing else.</summary>
    [Authored]
    public Transform? Subject { get; set; }

    /// <summary>The part of the screen or target it fills; 0 to 1 from the lower left corner.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    [Authored]
    public bool ShowsSky { get; set; } = true;

    /// <summary>What is seen where nothing is, unless it shows the sky. A clear colour leaves what was drawn before on the screen.</summary>
    [Authored]
    public Rgba Background { get; set; } = Rgba.Clear;

    /// <summary>A light of its own, for portraits; none means the world's.</summary>
    [Authored]
    public LightMood? Light { get; set; }

    /// <summary>What its finished picture goes through: see the material "graded". Not for a camera that fills only a part.</summary>
    public Material? Grading { get; set; }

    /// <summary>Lets water lap round stones and posts; round legs it always does. Not for a camera that fills only a part.</summary>
    public bool RendersDepth { get; set; }

    public RenderTexture? Target { get; set; }

    /// <summary>A picture that it shows instead of the world: the blurred ground behind a window.</summary>
    public Texture? Still { get; set; }

    /// <summary>Raised just before this camera draws, and just after.</summary>
    public event Action? BeforeRender;

    public event Action? AfterRender;

    /// <summary>All enabled cameras, those with the lowest depth first.</summary>
    public static IReadOnlyList<Camera> All => Active;

    /// <summary>The enabled camera that draws the world last on the screen, or null.</summary>
    public static Camera? Main => Active.FindLast(camera => camera is { Target: null, Subject: null });

    /// <summary>Width by height of what it fills.</summary>
    public float Aspect
    {
        get
        {
            var size = ScreenSize * Viewport.Size;
            return size.Y <= 0 ? 1 : size.X / size.Y;
        }
    }

    /// <summary>The whole screen in logical units, or the target in pixels.</summary>
    public Vector2 ScreenSize => Target is null ? new Vector2(Display.Width, Display.Height) : new Vector2(Target.Width, Target.Height);

    public Frustum Frustum => new(Now.ViewProjection);

    private View Now => ViewFrom(Transform.Position, Transform.Rotation, FieldOfView);

    /// <summary>
    /// Where a point is seen: x and y on the screen from its lower left corner, z how far in front of the camera.
    /// Behind the camera z is negative, and x and y go on as if it looked both ways.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = WorldToViewport(point);
        var place = (Viewport.Min + (new Vector2(seen.X, seen.Y) * Viewport.Size)) * ScreenSize;
        return new Vector3(place, seen.Z);
    }

    /// <summary>As <see cref="WorldToScreen"/>, from 0 to 1 across what the camera fills.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), Now.ViewProjection);
        var depth = Vector3.Dot(point - Transform.Position, Transform.Forward);
        var scale = IsOrthographic ? 1 : MathF.Max(MathF.Abs(clip.W), 1e-6f) * MathF.Sign(clip.W == 0 ? 1 : clip.W);
        return new Vector3((clip.X / scale * 0.5f) + 0.5f, (clip.Y / scale * 0.5f) + 0.5f, depth);
    }

    /// <summary>The point seen there, <c>point.Z</c> in front of the camera.</summary>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var halfHeight = IsOrthographic ? OrthographicSize : MathF.Tan(FieldOfView * Turn.ToRadians / 2) * point.Z;
        var place = new Vector3(((point.X * 2) - 1) * halfHeight * Aspect, ((point.Y * 2) - 1) * halfHeight, point.Z);
        return Transform.Position + Vector3.Transform(place, Transform.Rotation);
    }

    public Vector3 ScreenToWorld(Vector3 point)
    {
        var place = ((new Vector2(point.X, point.Y) / ScreenSize) - Viewport.Min) / Viewport.Size;
        return ViewportToWorld(new Vector3(place, point.Z));
    }

    /// <summary>From the camera through a point of the screen into the world.</summary>
    public Ray RayThrough(Vector2 screenPoint)
    {
        var from = ScreenToWorld(new Vector3(screenPoint, IsOrthographic ? Near : 0));
        return new Ray(from, Vector3.Normalize(ScreenToWorld(new Vector3(screenPoint, 100)) - from));
    }

    /// <summary>Draws once, now; also when the camera is switched off.</summary>
    public void Render() => WorldPainter.Paint(this, 1);

    /// <summary>Draws once into <paramref name="target"/> and leaves the camera's own target as it was.</summary>
    public void RenderTo(RenderTexture target)
    {
        var usual = Target;
        Target = target;
        try
        {
            Render();
        }
        finally
        {
            Target = usual;
        }
    }

    /// <summary>As <see cref="RenderTo"/>, but what the camera showed in the last frame will do, which costs next to nothing.</summary>
    public void CopyLastFrame(RenderTexture target)
    {
        if (!WorldPainter.TryCopyLastFrame(this, target))
        {
            RenderTo(target);
        }
    }

    /// <summary>Draws once into a picture that looks well at any size up to its own. It belongs to the caller.</summary>
    public Texture Photograph(int width, int height)
    {
        var picture = new RenderTexture(width, height);
        RenderTo(picture);
        picture.Finish();
        return picture;
    }

    /// <summary>The next picture shows the new place at once instead of moving there from the last one.</summary>
    public void Cut()
    {
        _latest = (Transform.Position, Transform.Rotation, FieldOfView);
        _earlier = _latest;
    }

    internal bool Sees(SceneObject sceneObject) =>
        Layers.Contains(CullingMask, sceneObject.Layer) && (Subject is null || sceneObject.Transform.IsWithin(Subject));

    internal void RaiseBeforeRender() => BeforeRender?.Invoke();

    internal void RaiseAfterRender() => AfterRender?.Invoke();

    internal static void RememberPlaces()
    {
        foreach (var camera in Active)
        {
            camera.RememberPlace();
        }
    }

    /// <summary>What to draw when <paramref name="blend"/> of the way from the last step but one to the last is over.</summary>
    internal View ViewAt(float blend)
    {
        if (blend >= 1 || _latestStep != Clock.Step)
        {
            return Now;
        }

        return ViewFrom(
            Vector3.Lerp(_earlier.Position, _latest.Position, blend),
            Quaternion.Slerp(_earlier.Rotation, _latest.Rotation, blend),
            _earlier.FieldOfView + ((_latest.FieldOfView - _earlier.FieldOfView) * blend));
    }

    protected internal override void OnWake()
    {
        if (ShownLayers.Length > 0)
        {
            CullingMask = Layers.Mask(ShownLayers);
        }
    }

    protected internal override void OnEnable()
    {
        Cut();
        TakeTurn();
    }

    protected internal override void OnDisable() => Active.Remove(this);

    private void TakeTurn()
    {
        var next = Active.FindIndex(other => other.Depth > Depth);
        Active.Insert(next < 0 ? Active.Count : next, this);
    }

    private void RememberPlace()
    {
        _earlier = _latestStep == Clock.Step - 1 ? _latest : (Transform.Position, Transform.Rotation, FieldOfView);
        _latest = (Transform.Position, Transform.Rotation, FieldOfView);
        _latestStep = Clock.Step;
    }

    private View ViewFrom(Vector3 position, Quaternion rotation, float fieldOfView) => new(position, rotation, IsOrthographic
        ? View.Flat(OrthographicSize, Aspect, Near, Far)
        : View.Perspective(fieldOfView, Aspect, Near, Far));
}
