using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Lets an object fall, fly and roll with its solid colliders, for fruit, treats and what is thrown.</summary>
public sealed class LooseBody : Component, IMover
{
    private Vector3 _velocity;
    private Vector3 _angularVelocity;

    /// <summary>Held in place, or moved by something else; nothing falls.</summary>
    [Authored]
    public bool IsKinematic
    {
        get;
        set
        {
            field = value;
            if (value)
            {
                Rest();
            }

            if (Stage == ComponentStage.Enabled)
            {
                Bodies.Refresh(this);
            }
        }
    }

    /// <summary>From 0, dead as a pillow, to 1, a rubber ball.</summary>
    [Authored]
    public float Bounce { get; set; } = 0.2f;

    [Authored]
    public float Friction { get; set; } = 0.5f;

    /// <summary>Units a second. Setting it wakes a body that came to rest; a kinematic one keeps none.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            _velocity = IsKinematic ? Vector3.Zero : value;
            Bodies.Push(this);
        }
    }

    /// <summary>The axis of the spin, as long as it has radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            _angularVelocity = IsKinematic ? Vector3.Zero : value;
            Bodies.Push(this);
        }
    }

    protected internal override void OnWake() => IMover.Mark(SceneObject);

    protected internal override void OnEnable() => Bodies.Refresh(this);

    protected internal override void OnDisable() => Bodies.Remove(this);

    internal void Rest() => (_velocity, _angularVelocity) = (Vector3.Zero, Vector3.Zero);

    internal void Follow(Vector3 position, Quaternion rotation, Vector3 velocity, Vector3 angularVelocity)
    {
        Transform.SetPose(position, rotation);
        (_velocity, _angularVelocity) = (velocity, angularVelocity);
    }
}
