using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>What a ray met, and where.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject SceneObject => Collider.SceneObject;
}
