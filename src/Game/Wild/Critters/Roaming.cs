namespace Bramblemane.Game;

/// <summary>How wild animals find their way about: in their area, and away from the player or towards them.</summary>
internal static class Roaming
{
    private const float MovingSpeedSquared = 0.01f;

    private static Vector3? PlayerPosition => GameLevel.Instance?.Player.OrNone()?.Transform.Position;

    /// <summary>Endless when there is no player.</summary>
    public static float DistanceToPlayer(Transform animal) =>
        PlayerPosition is { } player ? Vector3.Distance(player, animal.Position) : float.PositiveInfinity;

    /// <summary>Level and of unit length; zero when there is no player or they stand on the same spot.</summary>
    public static Vector3 AwayFromPlayer(Transform animal) => VectorUtils.FlatDirection(PlayerPosition ?? animal.Position, animal.Position);

    public static void FacePlayer(Transform animal) => TurnTowards(animal, -AwayFromPlayer(animal), 540 * Clock.Delta);

    public static void TurnTowards(Transform animal, Vector3 direction, float mostDegrees)
    {
        if (direction != Vector3.Zero)
        {
            var heading = Turn.YawOf(animal.Forward);
            animal.Rotation = Turn.Yaw(heading + Math.Clamp(Turn.Difference(heading, Turn.YawOf(direction)), -mostDegrees, mostDegrees));
        }
    }

    public static bool IsMoving(NavigationAgent agent) => agent.Velocity.LengthSquared() > MovingSpeedSquared;

    public static void FaceTheWay(NavigationAgent agent, float reactivity)
    {
        if (IsMoving(agent))
        {
            agent.Transform.Rotation = Quaternion.Slerp(agent.Transform.Rotation, Turn.Look(agent.Velocity), Math.Min(1, reactivity * Clock.Delta));
        }
    }

    /// <summary>One step of a flight at full speed that bends towards <paramref name="direction"/>.</summary>
    public static void Flee(NavigationAgent agent, Vector3 direction, float speed, float reactivity) =>
        agent.Velocity = speed * Vector3.Lerp(agent.Velocity.NormalizedOrZero(), direction, Math.Min(1, reactivity * Clock.Delta));

    /// <summary>Slows down near the player and stands beside them.</summary>
    public static void KeepPace(NavigationAgent agent, float speed, float slowdownRadius, float stopRadius)
    {
        var distance = DistanceToPlayer(agent.Transform);
        agent.IsHeld = distance < stopRadius;
        agent.Speed = speed * Math.Min(1, distance / slowdownRadius);
    }

    public static void HeadForPlayer(NavigationAgent agent)
    {
        if (PlayerPosition is { } player)
        {
            agent.SetDestination(player);
        }
    }

    /// <summary>Without an area everywhere is inside.</summary>
    public static bool IsInside(BoxCollider? area, Vector3 position)
    {
        if (area is null)
        {
            return true;
        }

        var offset = Vector3.Abs(area.Transform.ToLocal(position) - area.Center);
        return Vector3.Min(offset, area.Size / 2) == offset;
    }

    /// <summary>One draw for a place to stroll to; it fails when that lies outside the area. From outside it leads back in.</summary>
    public static bool TryDrawPlace(BoxCollider? area, Vector3 from, float range, out Vector3 place)
    {
        if (!IsInside(area, from))
        {
            place = area!.Nearest(from);
            return true;
        }

        place = from + Vector3.Transform(Vector3.UnitX * range * Chance.Source.NextSingle(), Turn.Yaw(360 * Chance.Source.NextSingle()));
        return IsInside(area, place);
    }
}
