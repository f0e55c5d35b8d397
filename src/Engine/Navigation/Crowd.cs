using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Moves all agents once per step: each picks a velocity that avoids the others ahead of time, and where that fails they
/// still never pass through each other.
/// </summary>
internal static class Crowd
{
    /// <summary>Agents on different floors don't meet.</summary>
    private const float SameFloor = 1.5f;

    /// <summary>Contacts further ahead than this many seconds are no concern yet.</summary>
    private const float Foresight = 1.6f;

    private const float BesideGoal = 0.15f;

    /// <summary>The most neighbours that an agent looks at; those behind them are too far away to matter yet.</summary>
    private const int MostNear = 16;

    private static readonly float[] Turns = [0, 0.3f, -0.3f, 0.6f, -0.6f, 1, -1, 1.5f, -1.5f];
    private static readonly float[] Paces = [1, 0.55f, 0.15f];
    private static readonly List<NavigationAgent> Agents = [];

    /// <summary>The nearest first.</summary>
    private static readonly List<NavigationAgent> Near = [];
    private static readonly List<float> NearDistances = [];
    private static bool _isInLoop;

    static Crowd() => RunStatics.Register(Clear);

    public static void Add(NavigationAgent agent)
    {
        if (!_isInLoop)
        {
            _isInLoop = true;
            StepLoop.AddSystem(StepPhase.Movement, Step);
        }

        Agents.Add(agent);
    }

    public static void Remove(NavigationAgent agent) => Agents.Remove(agent);

    /// <summary>How far an agent gets in a direction before it touches another, as they stand now.</summary>
    public static float RoomAmongOthers(NavigationAgent agent, Vector2 direction, float most)
    {
        FindNear(agent, most + agent.Radius, int.MaxValue);
        foreach (var other in Near)
        {
            var way = other.Place - agent.Place;
            var (along, least) = (Vector2.Dot(way, direction), LeastDistance(agent, other));
            var depth = (least * least) - (way.LengthSquared() - (along * along));
            if (along > 0 && depth > 0)
            {
                most = Math.Clamp(along - MathF.Sqrt(depth), 0, most);
            }
        }

        return most;
    }

    /// <summary>Whoever stands so near that the agent touches them, and won't give way to it.</summary>
    public static NavigationAgent? FindStandingBeside(NavigationAgent agent)
    {
        const float Gap = 0.2f;
        FindNear(agent, agent.Radius + Gap, agent.AvoidancePriority);
        return Near.Find(other => other.IsAtRest);
    }

    private static void Step()
    {
        if (Agents.Count == 0 || Clock.Delta <= 0 || Navigation.Mesh is not { } mesh)
        {
            return;
        }

        var seconds = Clock.Delta;
        foreach (var agent in Agents)
        {
            if (agent.Settle(mesh))
            {
                agent.Decide(mesh, seconds);
            }
        }

        foreach (var agent in Agents)
        {
            // An agent that the player steers goes exactly where it is steered; all others avoid collisions ahead of time.
            if (agent.IsOnMesh && !agent.IsSteered && !agent.IsAtRest)
            {
                agent.Accelerate(agent.HasPath ? Avoid(mesh, agent) : agent.Wanted, seconds);
            }
        }

        foreach (var agent in Agents)
        {
            if (agent.IsOnMesh && !agent.IsAtRest)
            {
                var before = agent.Place;
                Move(mesh, agent, agent.CurrentVelocity * seconds);
                agent.SlowTo((agent.Place - before) / seconds);
                agent.TurnAlong(seconds);
                agent.EndStep();
            }
        }
    }

    /// <summary>Of some turns and paces, the one that changes least and meets nobody soon.</summary>
    private static Vector2 Avoid(NavigationMesh mesh, NavigationAgent agent)
    {
        var wanted = agent.Wanted;
        if (wanted == Vector2.Zero)
        {
            return wanted;
        }

        FindNear(agent, (Foresight * agent.Speed) + agent.Radius, agent.AvoidancePriority);

        // An agent that stands beyond the end of the path is no obstacle on it.
        var secondsLeft = (agent.RemainingDistance - BesideGoal) / wanted.Length();
        if (SecondsToContact(agent, wanted) >= MathF.Min(Foresight, secondsLeft))
        {
            return wanted;
        }

        var best = wanted;
        var least = float.MaxValue;
        foreach (var pace in Paces)
        {
            foreach (var turn in Turns)
            {
                var (sine, cosine) = MathF.SinCos(turn);
                var tried = new Vector2((wanted.X * cosine) - (wanted.Y * sine), (wanted.X * sine) + (wanted.Y * cosine)) * pace;

                // All agents slightly prefer the same side, so that two who meet do not keep dodging to the same one.
                var cost = (((tried - wanted).Length() + (0.25f * (tried - agent.CurrentVelocity).Length())) / agent.Speed)
                    + (turn < 0 ? 0.02f : 0);
                if (cost >= least)
                {
                    continue;
                }

                var contact = SecondsToContact(agent, tried);
                if (contact < Foresight)
                {
                    cost += 0.5f * ((1 / MathF.Max(0.08f, contact)) - (1 / Foresight));
                }

                if (cost < least && (turn == 0 || IsFree(mesh, agent, tried * 0.5f)))
                {
                    (least, best) = (cost, tried);
                }
            }
        }

        return best;
    }

    private static float SecondsToContact(NavigationAgent agent, Vector2 velocity)
    {
        var soonest = Foresight;
        foreach (var other in Near)
        {
            // Agents of equal priority each avoid the other by half; one that ranks higher is not expected to move aside.
            var relative = other.AvoidancePriority == agent.AvoidancePriority
                ? (2 * velocity) - agent.CurrentVelocity - other.CurrentVelocity
                : velocity - other.CurrentVelocity;
            var way = other.Place - agent.Place;
            var reach = agent.Radius + other.Radius + 0.05f;
            var gap = way.LengthSquared() - (reach * reach);
            var approach = Vector2.Dot(way, relative);
            if (gap < 0)
            {
                soonest = approach > 0 ? MathF.Min(soonest, 0.05f) : soonest;
                continue;
            }

            var speed = relative.LengthSquared();
            var root = (approach * approach) - (speed * gap);
            if (approach > 0 && root > 0 && speed > 1e-6f)
            {
                soonest = MathF.Min(soonest, (approach - MathF.Sqrt(root)) / speed);
            }
        }

        return soonest;
    }

    private static bool IsFree(NavigationMesh mesh, NavigationAgent agent, Vector2 way) =>
        mesh.TryWalkStraight(agent.Spot, agent.Place, agent.Place + way, agent.Size, agent.Areas, out _, out _);

    private static void Move(NavigationMesh mesh, NavigationAgent agent, Vector2 way)
    {
        if (way == Vector2.Zero)
        {
            return;
        }

        FindNear(agent, way.Length() + agent.Radius, int.MaxValue);
        way = KeepApart(agent, way);
        if (!agent.HasPath)
        {
            way = KeepOffWalls(mesh, agent, way);
        }

        var (spot, place) = Slide(mesh, agent, way);
        if (!IsTooNear(agent, place))
        {
            agent.MoveTo(spot, place);
        }
    }

    private static void FindNear(NavigationAgent agent, float reach, int highestPriority)
    {
        Near.Clear();
        NearDistances.Clear();
        foreach (var other in Agents)
        {
            var together = reach + other.Radius;
            var distance = Vector2.DistanceSquared(other.Place, agent.Place);
            if (distance >= together * together || other == agent || !other.IsOnMesh || other.AvoidancePriority > highestPriority
                || MathF.Abs(other.Height - agent.Height) > SameFloor)
            {
                continue;
            }

            var place = NearDistances.Count;
            while (place > 0 && NearDistances[place - 1] > distance)
            {
                place--;
            }

            if (place == MostNear)
            {
                continue;
            }

            if (Near.Count == MostNear)
            {
                Near.RemoveAt(MostNear - 1);
                NearDistances.RemoveAt(MostNear - 1);
            }

            Near.Insert(place, other);
            NearDistances.Insert(place, distance);
        }
    }

    /// <summary>Bends a way around everybody it would run into.</summary>
    private static Vector2 KeepApart(NavigationAgent agent, Vector2 way)
    {
        for (var round = 0; round < 3; round++)
        {
            var isBent = false;
            foreach (var other in Near)
            {
                var least = LeastDistance(agent, other);
                var between = agent.Place + way - other.Place;
                if (between.LengthSquared() < least * least && between != Vector2.Zero)
                {
                    way = other.Place + (Vector2.Normalize(between) * (least + 1e-4f)) - agent.Place;
                    isBent = true;
                }
            }

            if (!isBent)
            {
                break;
            }
        }

        return way;
    }

    /// <summary>Two agents that were placed inside each other may move apart, but never closer together.</summary>
    private static float LeastDistance(NavigationAgent agent, NavigationAgent other) =>
        MathF.Min(agent.Radius + other.Radius, Vector2.Distance(agent.Place, other.Place));

    private static bool IsTooNear(NavigationAgent agent, Vector2 place)
    {
        foreach (var other in Near)
        {
            if (Vector2.Distance(place, other.Place) < LeastDistance(agent, other) - 1e-4f)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Takes out of a way what leads into a near wall, so that steering along walls is smooth.</summary>
    private static Vector2 KeepOffWalls(NavigationMesh mesh, NavigationAgent agent, Vector2 way)
    {
        const float Margin = 0.2f;
        var room = mesh.RoomAt(agent.Spot, agent.Place, out var away) - NavigationMesh.Sizes[agent.Size] - Margin;
        var towardsWall = Vector2.Dot(way, away);

        // A way that only grazes a corner is left alone.
        return room < 0 && towardsWall < 0 && !IsFree(mesh, agent, Vector2.Normalize(way) * agent.Radius)
            ? way - (away * towardsWall * Math.Clamp(-room * 10, 0, 1))
            : way;
    }

    /// <summary>Walks as far as the mesh lets it, then on along the edge that stopped it.</summary>
    private static (WalkSpot Spot, Vector2 Place) Slide(NavigationMesh mesh, NavigationAgent agent, Vector2 way)
    {
        var (spot, place) = (agent.Spot, agent.Place);
        for (var attempt = 0; attempt < 2 && way.LengthSquared() > 1e-10f; attempt++)
        {
            var target = place + way;
            if (mesh.TryWalkStraight(spot, place, target, agent.Size, agent.Areas, out spot, out place))
            {
                break;
            }

            var left = target - place;
            var across = new Vector2(left.X, 0);
            var along = new Vector2(0, left.Y);
            way = CanGo(across) && (MathF.Abs(left.X) > MathF.Abs(left.Y) || !CanGo(along)) ? across : along;
        }

        return (spot, place);

        bool CanGo(Vector2 part) =>
            MathF.Abs(part.X + part.Y) > 1e-6f
            && mesh.TryWalkStraight(spot, place, place + part, agent.Size, agent.Areas, out _, out _);
    }

    private static void Clear()
    {
        Agents.Clear();
        Near.Clear();
        NearDistances.Clear();
        _isInLoop = false;
    }
}
