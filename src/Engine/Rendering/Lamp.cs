using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A point light: lights the ground, walls and whoever passes by night, from where its object is.</summary>
public sealed class Lamp : Component
{
    private const int Most = 12;

    private static readonly List<Lamp> Lit = [];

    /// <summary>How far it shines, in metres.</summary>
    [Authored]
    public float Reach { get; set; } = 8;

    /// <summary>The nearest lamps whose light falls on anything in view, as shaders read them.</summary>
    internal static Vector4[] Seen(Frustum view, Vector3 camera) => [.. Lit
        .Where(lamp => view.Meets(lamp.Transform.Position, lamp.Reach))
        .OrderBy(lamp => Vector3.DistanceSquared(lamp.Transform.Position, camera))
        .Take(Most)
        .Select(lamp => new Vector4(lamp.Transform.Position, 1 / (lamp.Reach * lamp.Reach)))];

    protected internal override void OnEnable() => Lit.Add(this);

    protected internal override void OnDisable() => Lit.Remove(this);
}
