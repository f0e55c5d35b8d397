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

    /// <summary>Its colour at full strength; a flame's unless it says otherwise.</summary>
    [Authored]
    public Vector3 Light { get; set; } = new(1.55f, 0.86f, 0.34f);

    /// <summary>Where it is and how far it shines, as shaders read it.</summary>
    internal Vector4 Place => new(Transform.Position, 1 / (Reach * Reach));

    /// <summary>The nearest lamps whose light falls on anything in view.</summary>
    internal static Lamp[] Seen(Frustum view, Vector3 camera) => [.. Lit
        .Where(lamp => view.Meets(lamp.Transform.Position, lamp.Reach))
        .OrderBy(lamp => Vector3.DistanceSquared(lamp.Transform.Position, camera))
        .Take(Most)];

    protected internal override void OnEnable() => Lit.Add(this);

    protected internal override void OnDisable() => Lit.Remove(this);
}
