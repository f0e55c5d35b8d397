namespace Bramblemane.Game;

/// <summary>Takes the player to a standing horse, and nearer than horses usually let anybody come, until it is disposed.</summary>
internal sealed class HorseApproach(Player player, Horse horse, Func<bool> isInterrupted) : IDisposable
{
    private const float Arrived = 0.25f;
    private const float DegreesPerSecond = 1440;

    /// <summary>How long the player pushes against the horse before it makes room, and how long it then has for that.</summary>
    private const float SecondsOfPatience = 2;
    private const float SecondsToMakeRoom = 3;
    private const float MostSecondsOfWalk = 30;
    private const float BesideHorse = 1;
    private const float RadiusWhenTouched = 0.05f;

    private static readonly Vector3 Corner = new(0.9f, 0, 2);

    private readonly List<Vector3> _way = [];
    private readonly NavigationAgent _horseAgent = horse.Require<NavigationAgent>();
    private readonly float _usualRadius = horse.Require<NavigationAgent>().Radius;
    private readonly MoverSpeedType _usualSpeed = player.Controller.SpeedType;
    private bool _hasFailed;

    public bool IsCalledOff => _hasFailed || isInterrupted();

    /// <summary>Nearer than this, the horse's head would end up in whom it turns to.</summary>
    public bool CanTurnToPlayer => DistanceTo(horse.Transform.Position) > RoomToTurn - Arrived;

    private PlayerController Feet => player.Controller;

    /// <summary>The player's own, or those of the horse below the player.</summary>
    private SceneObject Walker => player.Horse.MountedHorse?.SceneObject ?? player.SceneObject;

    private float RoomToTurn => NPCAgentUtils.CalcMinDistanceBetween(Walker, horse.SceneObject) + horse.Mover.HeadRoom;

    /// <param name="offset">Where to go first, as the horse sees it.</param>
    /// <param name="spot">What the player then steps up to.</param>
    public IEnumerator<Wait?> CoWalk(Vector3 offset, CareSpot? spot)
    {
        yield return player.StartRoutine(CoGoRound(offset));
        var patientUntil = Clock.Time + SecondsOfPatience;
        yield return WalkTo(Beside(offset), givesUp: () => Clock.Time > patientUntil && DistanceTo(horse.Transform.Position) <= BesideHorse + Arrived);
        if (_hasFailed && !isInterrupted() && Clock.Time > patientUntil)
        {
            _hasFailed = false;
            yield return player.StartRoutine(CoMakeRoom(offset));
            yield return WalkTo(Beside(offset));
        }

        if (spot is not null && !IsCalledOff)
        {
            _horseAgent.Radius = RadiusWhenTouched;
            Feet.SpeedType = MoverSpeedType.Walking;
            yield return WalkTo(spot.WhereToStand);
        }

        yield return Wait.While(() => !IsCalledOff && player.Transform.LookAt(spot?.PlaceAt(0.5f) ?? horse.Transform.Position, DegreesPerSecond));
    }

    /// <summary>
    /// Takes whoever has just got off, or stands below the horse's neck, to where it can turn its head to them. Where walls leave no
    /// such place on the player's side, nobody moves.
    /// </summary>
    public IEnumerator<Wait?> CoStepBack()
    {
        const float MostSeconds = 2.5f;
        const float Aside = 22.5f;
        const int Directions = 9;
        var end = Clock.Time + MostSeconds;
        var outwards = VectorUtils.FlatDirection(horse.Transform.Position, player.Transform.Position) * RoomToTurn;
        for (var direction = 0; direction < Directions && !CanTurnToPlayer; direction++)
        {
            var turn = Aside * ((direction + 1) / 2) * (direction % 2 == 0 ? 1 : -1);
            var place = horse.Transform.Position + Vector3.Transform(outwards, Turn.Yaw(turn));
            if (IsOpenTowards(place))
            {
                Feet.SpeedType = MoverSpeedType.Walking;
                yield return WalkTo(place, givesUp: () => Clock.Time > end);
                yield break;
            }
        }
    }

    public void Dispose()
    {
        _horseAgent.Radius = _usualRadius;
        if (player.IsAlive())
        {
            Feet.Stop();
            Feet.SpeedType = _usualSpeed;
        }
    }

    private Vector3 Beside(Vector3 offset) => horse.Transform.Position + horse.Transform.DirectionToWorld(offset.Flattened());

    private float DistanceTo(Vector3 place) => (place - player.Transform.Position).Flattened().Length();

    /// <summary>The way there from the horse is straight: no wall, fence or post stands where it would turn its head.</summary>
    private bool IsOpenTowards(Vector3 place)
    {
        const float Slope = 2;
        const float Exactly = 0.05f;
        var radius = Walker.Require<NavigationAgent>().Radius;
        return Navigation.TryFindNearest(place, Slope, out var ground, radius: radius)
            && (ground - place).Flattened().Length() < Exactly
            && Navigation.FindPath(horse.Transform.Position, ground, _way, radius: radius) == PathKind.Complete
            && _way.Count == 2;
    }

    private Routine WalkTo(Vector3 target, Func<bool>? givesUp = null) => player.StartRoutine(CoWalkTo(target, givesUp));

    private IEnumerator<Wait?> CoWalkTo(Vector3 target, Func<bool>? givesUp)
    {
        if (IsCalledOff || !Feet.WalkToPosition(target, out var final))
        {
            _hasFailed = true;
            yield break;
        }

        var end = Clock.Time + MostSecondsOfWalk;
        yield return Wait.Until(() => Feet.IsPathComplete() || IsCalledOff || Clock.Time > end || givesUp?.Invoke() == true);
        Feet.Stop();
        _hasFailed = IsCalledOff || DistanceTo(final) > Arrived || !Feet.TeleportTo(final);
    }

    /// <summary>From the far side the way leads round head or tail, which reach further than the horse's agent does.</summary>
    private IEnumerator<Wait?> CoGoRound(Vector3 offset)
    {
        const float Passed = 0.6f;
        const float MostSecondsToCorner = 1.5f;
        var from = horse.OrNone()?.Transform.ToLocal(player.Transform.Position) ?? offset;
        if (from.X * offset.X >= 0)
        {
            yield break;
        }

        var end = MathF.CopySign(Corner.Z, from.Z + offset.Z);
        foreach (var side in new[] { from.X, offset.X })
        {
            if (!IsCalledOff && Feet.WalkToPosition(Beside(new Vector3(MathF.CopySign(Corner.X, side), 0, end)), out var corner))
            {
                var until = Clock.Time + MostSecondsToCorner;
                yield return Wait.Until(() => IsCalledOff || DistanceTo(corner) < Passed || Clock.Time > until);
            }
        }
    }

    private IEnumerator<Wait?> CoMakeRoom(Vector3 offset)
    {
        var end = Clock.Time + SecondsToMakeRoom;
        horse.Mover.SpeedType = MoverSpeedType.Running;
        horse.Mover.WalkToPosition(Beside(-2 * offset), out _);
        yield return Wait.Until(() => IsCalledOff || horse.Mover.IsStandingStill || Clock.Time > end);
        _hasFailed = IsCalledOff || !horse.Mover.IsStandingStill;
        horse.OrNone()?.Mover.Stop();
    }
}
