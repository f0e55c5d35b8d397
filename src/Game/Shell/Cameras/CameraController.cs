namespace Bramblemane.Game;

/// <summary>Decides what a virtual camera keeps in view. It stands on the virtual camera's object or the one above.</summary>
public abstract class CameraController : Component
{
    public abstract IReadOnlyList<Transform> Targets { get; }

    public abstract void AddTarget(Transform target, float radius);

    public abstract void RemoveTarget(Transform target);
}
