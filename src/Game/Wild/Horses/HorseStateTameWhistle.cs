namespace Bramblemane.Game;

/// <summary>Comes running to the player who whistled; from far away it appears just out of sight first.</summary>
public sealed class HorseStateTameWhistle : HorseStateBase
{
    private const float StopsBeside = 2;

    [Inject]
    private MultiplayerGameManager? _friends;

    private Vector3 _target;

    [Authored]
    private float _spawnDistance = 30;

    [Authored]
    private float _whistleDistance = 10;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        if (extra is Player player)
        {
            UpdateTarget(player);
        }
    }

    public override void OnNotifyState(bool isActive, string id, object? extra)
    {
        if (!isActive || id != HorseFSM.NotifyWhistle || extra is not Player player)
        {
            return;
        }

        if (Vector3.Distance(player.Transform.Position, Transform.Position) < _whistleDistance)
        {
            FSM.SetState(HorseFSM.AIStates.TameWhistleClose);
        }
        else
        {
            UpdateTarget(player);
        }
    }

    public void UpdateTarget(Player player)
    {
        var place = player.Transform.Position;
        if (Vector3.Distance(place, Transform.Position) > _spawnDistance)
        {
            TryToTeleportHorse(player);
        }

        _target = place + (StopsBeside * SideToStopOn(place));
        _target = _friends?.FindRoomBesideFriends(Mover, _target) ?? _target;
        Mover.SpeedType = MoverSpeedType.Running;
        if (Mover.WalkToPosition(_target, out var accepted))
        {
            _target = accepted;
        }
    }

    /// <summary>
    /// Further and further out of view until there is a place nearer than the horse's own from which a way leads to the player.
    /// Without one it runs from where it is.
    /// </summary>
    public bool TryToTeleportHorse(Player player)
    {
        const int Rings = 5;
        const int AttemptsPerRing = 5;
        const float MarginPerRing = 0.1f;
        for (var attempt = 0; attempt < Rings * AttemptsPerRing; attempt++)
        {
            var ring = attempt / AttemptsPerRing;
            if (NavMeshUtils.FindSafeSpawnOutsideFrustum(player.Transform.Position, out var place, MarginPerRing * ring, ring)
                && Vector3.Distance(player.Transform.Position, place) < Vector3.Distance(player.Transform.Position, Transform.Position))
            {
                return Mover.TeleportTo(place, out _);
            }
        }

        return false;
    }

    protected override void OnStep()
    {
        if (Mover.IsPathComplete())
        {
            FSM.SetState(HorseFSM.AIStates.Tame);
        }
    }

    /// <summary>The side that it comes from, unless it would stand between the camera and the player there.</summary>
    private Vector3 SideToStopOn(Vector3 player)
    {
        const float LeastDegreesFromCamera = 80;
        var side = VectorUtils.FlatDirection(player, Transform.Position);
        if (Camera.Main is not { } camera)
        {
            return side;
        }

        var towardsCamera = Turn.YawOf(camera.Transform.Position - player);
        var aside = Turn.Difference(towardsCamera, Turn.YawOf(side));
        return MathF.Abs(aside) >= LeastDegreesFromCamera
            ? side
            : Vector3.Transform(Vector3.UnitZ, Turn.Yaw(towardsCamera + MathF.CopySign(LeastDegreesFromCamera, aside)));
    }
}
