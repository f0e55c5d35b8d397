namespace Bramblemane.Game;

/// <summary>Flies straight ahead and turns towards its target a little in each physics step.</summary>
public sealed class Missile : Component
{
    [Required]
    public Transform RocketTarget = null!;

    /// <summary>In degrees a physics step.</summary>
    public float MostTurn = 2;

    public float RocketVelocity = 5;

    [Sibling]
    private LooseBody _rocketRigidBody = null!;

    /// <summary>Kept apart from the body's rotation, which physics overwrites after every step.</summary>
    private Quaternion _heading;

    protected override void OnWake() => _heading = Transform.Rotation;

    protected override void OnFixedStep()
    {
        _rocketRigidBody.Velocity = Vector3.Transform(Vector3.UnitZ, _heading) * RocketVelocity;
        var wanted = Turn.Look(RocketTarget.Position - Transform.Position);
        var degrees = 2 * MathF.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(_heading, wanted)))) * Turn.ToDegrees;
        Transform.Rotation = _heading = degrees <= MostTurn ? wanted : Quaternion.Slerp(_heading, wanted, MostTurn / degrees);
    }
}
