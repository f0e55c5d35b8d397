namespace Bramblemane.Game;

/// <summary>Throws things the way it looks: rewards that fly out of a chest.</summary>
public sealed class RigidbodyThrower : Component
{
    [Authored]
    private float _speed = 5;

    /// <summary>Seconds until what was thrown is held where it is; it never is with 0 or less.</summary>
    [Authored]
    private float _setKinematicAfter = -1;

    /// <summary>Seconds until others can touch what was thrown.</summary>
    [Authored]
    private float _enableColliderAfter = -1;

    /// <summary>How far a throw exactly along an axis of the world may stray to its sides.</summary>
    [Authored]
    private float _directionNoise;

    public void Throw(SceneObject thrown, Action? onThrew = null, Action? onSetKinematic = null, Action? onEnabledCollider = null)
    {
        if (thrown.Get<LooseBody>() is not { } body)
        {
            Log.OE(thrown, "Sceneobject is missing a rigidbody");
            return;
        }

        body.IsKinematic = false;
        thrown.Transform.Position = Transform.Position;
        body.Velocity = Transform.Forward.Scattered(_directionNoise).NormalizedOrZero() * _speed;
        onThrew?.Invoke();
        if (_setKinematicAfter > 0)
        {
            StartRoutine(CoAfter(_setKinematicAfter, body, () => body.IsKinematic = true, onSetKinematic));
        }

        if (_enableColliderAfter <= 0)
        {
            return;
        }

        if (thrown.Get<Collider>() is not { } collider)
        {
            Log.E("No collider found on object");
            return;
        }

        StartRoutine(CoAfter(_enableColliderAfter, collider, () => collider.Enabled = true, onEnabledCollider));
    }

    private static IEnumerator<Wait?> CoAfter(float seconds, Component changed, Action change, Action? onChanged)
    {
        yield return Wait.Seconds(seconds);
        if (changed.IsAlive())
        {
            change();
            onChanged?.Invoke();
        }
    }
}
