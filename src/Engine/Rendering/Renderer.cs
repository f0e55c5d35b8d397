using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Whatever a camera can see of an object. Its materials are shared with others until it asks for its own.</summary>
public abstract class Renderer : Component
{
    private const float LongestBlend = 2;

    private static readonly List<Renderer> Shown = [];

    private readonly HashSet<int> _ownSlots = [];
    private int _index = -1;
    private int _version = -1;
    private Matrix4x4 _earlier;
    private Matrix4x4 _latest;
    private bool _isMoving;
    private bool _everMoved;

    /// <summary>One for each part of what is shown, in order; a slot without one takes the part's usual material.</summary>
    [Authored]
    public Material?[] Materials { get; set; } = [];

    /// <summary>It is drawn once more with this, over everything else: see the material "outline".</summary>
    public Material? SecondMaterial { get; set; }

    [Authored]
    public bool CastsShadow { get; set; } = true;

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>The first slot's material, shared with all who use it.</summary>
    public Material? SharedMaterial
    {
        get => MaterialAt(0);
        set => SetMaterial(0, value);
    }

    internal static IReadOnlyList<Renderer> AllShown => Shown;

    internal virtual bool IsTransparent => MaterialAt(0)?.IsTransparent == true;

    internal bool IsPaving => MaterialAt(0)?.Shader == "paving";

    /// <summary>Whether its shadow is drawn anew for every picture.</summary>
    internal virtual bool Moves => _everMoved;

    /// <summary>A copy that only this renderer uses, made when first asked for.</summary>
    public Material? OwnMaterial(int slot = 0)
    {
        if (MaterialAt(slot) is not { } material || _ownSlots.Contains(slot))
        {
            return MaterialAt(slot);
        }

        var own = material.Copy();
        SetMaterial(slot, own);
        _ownSlots.Add(slot);
        return own;
    }

    public void SetMaterial(int slot, Material? material)
    {
        if (slot >= Materials.Length)
        {
            var more = new Material?[slot + 1];
            Materials.CopyTo(more, 0);
            Materials = more;
        }

        Materials[slot] = material;
        _ownSlots.Remove(slot);
    }

    /// <summary>The material of a slot, its usual one where none was set.</summary>
    public Material? MaterialAt(int slot) =>
        slot < Materials.Length && Materials[slot] is { } material ? material : UsualMaterial(slot);

    internal static void RememberPlaces()
    {
        foreach (var renderer in Shown)
        {
            renderer.RememberPlace();
        }
    }

    internal abstract void Paint(PaintPass pass);

    protected internal override void OnEnable()
    {
        _index = Shown.Count;
        Shown.Add(this);
        _everMoved |= SunShadow.IsDrawn;
        _version = -1;
        _isMoving = false;
    }

    protected internal override void OnDisable()
    {
        if (_index < 0)
        {
            return;
        }

        Shown[_index] = Shown[^1];
        Shown[_index]._index = _index;
        Shown.RemoveAt(Shown.Count - 1);
        _index = -1;
        if (CastsShadow && !Moves)
        {
            SunShadow.Forget();
        }
    }

    protected virtual Material? UsualMaterial(int slot) => null;

    /// <summary>Where to draw it between the last two steps.</summary>
    protected internal Matrix4x4 WorldAt(float blend) =>
        _isMoving && blend < 1 ? Matrix4x4.Lerp(_earlier, _latest, blend) : Place.World;

    /// <summary>The transform it moves with.</summary>
    protected virtual Transform Place => Transform;

    protected static Bounds ToWorld(Bounds box, in Matrix4x4 world)
    {
        var center = Vector3.Transform(box.Center, world);
        var half = box.HalfSize;
        return Bounds.Around(center, new Vector3(
            (MathF.Abs(world.M11) * half.X) + (MathF.Abs(world.M21) * half.Y) + (MathF.Abs(world.M31) * half.Z),
            (MathF.Abs(world.M12) * half.X) + (MathF.Abs(world.M22) * half.Y) + (MathF.Abs(world.M32) * half.Z),
            (MathF.Abs(world.M13) * half.X) + (MathF.Abs(world.M23) * half.Y) + (MathF.Abs(world.M33) * half.Z)));
    }

    private void RememberPlace()
    {
        var place = Place;
        if (place.Version == _version)
        {
            _isMoving = false;
            return;
        }

        var isFirst = _version < 0;
        _earlier = _latest;
        _latest = place.World;
        _version = place.Version;

        // What moved further in one step than anything can run was placed there, and is not shown on the way.
        if (!isFirst && !_everMoved)
        {
            _everMoved = true;
            SunShadow.Forget();
        }

        _isMoving = !isFirst && Vector3.DistanceSquared(_earlier.Translation, _latest.Translation) < LongestBlend * LongestBlend;
    }
}
