namespace Bramblemane.Game;

/// <summary>Lets wild animals hear a horse's steps, and turns it to whom its rider talks to.</summary>
public sealed class HorseMover : HorseCharacterMover
{
    private static readonly Vector3 Head = new(0, 1.4f, 1.1f);

    private readonly Collider[] _atHead = new Collider[8];
    private double _stepTime;

    [Authored]
    private float _secondsBetweenSneeksteps = 0.5f;

    [Authored]
    private float _secondsBetweenFootsteps = 0.25f;

    /// <summary>Turns on the spot for one step; false once it faces the place as far as <see cref="FindHeadingTowards"/> allows.</summary>
    public bool TurnTowards(Vector3 place) => TurnTo(FindHeadingTowards(place));

    /// <summary>Short of the place's own direction where the head would end up in a wall or in somebody.</summary>
    public float FindHeadingTowards(Vector3 place)
    {
        const float Finely = 5;
        var heading = Turn.YawOf(Transform.Forward);
        var wanted = Turn.YawOf((place - Transform.Position).Flattened());
        var back = Turn.Difference(wanted, heading);
        for (var aside = 0f; aside < MathF.Abs(back); aside += Finely)
        {
            var yaw = wanted + MathF.CopySign(aside, back);
            if (HasRoomForHead(yaw))
            {
                return yaw;
            }
        }

        return heading;
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (IsStandingStill)
        {
            _stepTime = Clock.Time;
        }
        else if (Clock.Time > _stepTime && SpeedType != MoverSpeedType.None)
        {
            var isWalking = SpeedType == MoverSpeedType.Walking;
            _stepTime = Clock.Time + (isWalking ? _secondsBetweenSneeksteps : _secondsBetweenFootsteps);
            EventManager<World.NoiseEvent>.Invoke(new(isWalking ? NoiseType.HorseWalkStep : NoiseType.HorseRunStep, SceneObject));
        }
    }

    /// <summary>Those who walk are wider to a click than they are.</summary>
    private bool HasRoomForHead(float yaw)
    {
        const float Radius = 0.2f;
        var head = Transform.Position + Vector3.Transform(Head, Turn.Yaw(yaw));
        return !_atHead.Take(Physics.OverlapSphere(head, Radius, _atHead)).Any(
            met => met.Get<NavigationAgent>() is not { } walker || (walker.Transform.Position - head).Flattened().Length() < walker.Radius + Radius);
    }
}
