using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Lights the ground, walls and whoever passes by night, from where its object is.</summary>
public sealed class Lamp : Component
{
    private const int Most = 12;

    private static readonly List<Lamp> Lit = [];
    private static readonly Vector4[] Nearest = new Vector4[Most];

    /// <summary>How far it shines, in metres.</summary>
    [Authored]
    public float Reach { get; set; } = 8;

    /// <summary>Tells a shader of the lamps nearest to the camera.</summary>
    internal static void Apply(ShaderProgram program, Vector3 camera, float night)
    {
        var count = 0;
        if (night > 0)
        {
            Lit.Sort((one, other) => one.DistanceTo(camera).CompareTo(other.DistanceTo(camera)));
            for (count = 0; count < Math.Min(Most, Lit.Count); count++)
            {
                Nearest[count] = new Vector4(Lit[count].Transform.Position, 1 / (Lit[count].Reach * Lit[count].Reach));
            }

            program.Set("lamps", Nearest);
        }

        program.Set("lampCount", count);
    }

    protected internal override void OnEnable() => Lit.Add(this);

    protected internal override void OnDisable() => Lit.Remove(this);

    private float DistanceTo(Vector3 camera) => Vector3.DistanceSquared(Transform.Position, camera);
}
