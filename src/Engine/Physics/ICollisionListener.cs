using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// For components on an object that loose bodies or walkers bump into, and on the loose bodies themselves: told in the
/// physics step when two solid things begin and cease to touch. Walkers come and go as they do for a trigger.
/// </summary>
public interface ICollisionListener
{
    void OnCollisionEnter(Collision collision)
    {
    }

    void OnCollisionExit(Collider other)
    {
    }
}

/// <summary>The first point in which another solid thing was touched, and the direction away from it.</summary>
public readonly record struct Collision(Collider Other, Vector3 Point, Vector3 Normal);
