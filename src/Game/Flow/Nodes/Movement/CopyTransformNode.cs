/*
 * Applies the target's position, rotation or both to the source once, then runs OnCopy even if
 * neither is chosen. The position goes through whichever component steers the source, the rotation
 * straight to its transform.
 */
namespace Bramblemane.Game;

/// <summary>Puts an object where another is; one that walks is set on the ground nearest to that.</summary>
public sealed class CopyTransformNode : TransformNode
{
    public bool CopyPosition;
    public bool CopyRotation;
    public RunnerOutput OnCopy;

    [RunnerInput]
    public void CopyTransform()
    {
        var (source, target) = GetTransforms();
        if (CopyPosition)
        {
            Put(source.SceneObject, target.Position);
        }

        if (CopyRotation)
        {
            source.Rotation = target.Rotation;
        }

        ExecutePort(OnCopy);
    }

    /// <summary>
    /// The first component found decides, in the order player, mover, agent; the bare transform is
    /// set only when the object has none of them.
    /// </summary>
    private static void Put(SceneObject source, Vector3 position)
    {
        if (source.Get<PlayerController>() is { } player)
        {
            player.TeleportTo(position);
        }
        else if (source.Get<MoverBehaviour>() is { } mover)
        {
            mover.TeleportTo(position, out _);
        }
        else if (source.Get<NavigationAgent>() is { } agent)
        {
            agent.Warp(position);
        }
        else
        {
            source.Transform.Position = position;
        }
    }
}
