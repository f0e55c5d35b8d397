using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Sets its object onto the ground when it wakes, so that layouts need not know the land's height.</summary>
[CreationOrder(-80)]
public sealed class StandsOnGround : Component
{
    /// <summary>How far above the ground, or sunk into it.</summary>
    [Authored]
    public float Above { get; set; }

    /// <summary>How much it leans with the slope, from 0 to 1.</summary>
    [Authored]
    public float Lean { get; set; }

    protected internal override void OnWake()
    {
        if (Terrain.Current is not { } terrain)
        {
            return;
        }

        var place = Transform.Position;
        Transform.Position = place with { Y = terrain.HeightAt(place.X, place.Z) + Above };
        if (Lean > 0)
        {
            var up = Vector3.Normalize(Vector3.Lerp(Vector3.UnitY, terrain.NormalAt(place.X, place.Z), Lean));
            var right = Vector3.Cross(up, Transform.Forward);
            Transform.Rotation = Turn.Look(Vector3.Cross(right, up), up);
        }
    }
}
