using static Bramblemane.Protocol.RoomMessage;

namespace Bramblemane.Game;

/// <summary>
/// Records where a unit's agent is going instead of where it is: the agent of the replica then walks there by itself.
/// </summary>
public sealed class NetworkUnitWriter(NavigationAgent agent)
{
    /// <summary>Seconds after which a heading counts as steady.</summary>
    public const float SealTime = 0.5f;

    private double _timestampVelocity;
    private float? _prevVelocity;

    public StreamRecord Write()
    {
        // A cut-scene that stops the owner's time in the middle of a stride does not stop the replica's.
        if (Clock.Scale == 0 || !agent.IsActiveAndEnabled || (!agent.HasPath && agent.Velocity == Vector3.Zero))
        {
            _prevVelocity = null;
            return new() { Tag = StreamRecord.Tags.Pose, Point = agent.Transform.Position, Heading = NetworkUtils.PlanarRotationToFloat(agent.Transform) };
        }

        if (agent.HasPath)
        {
            _prevVelocity = null;
            return new() { Tag = StreamRecord.Tags.Destination, Point = agent.Destination };
        }

        var heading = NetworkUtils.PlanarDirectionToFloat(agent.Velocity);
        if (heading != _prevVelocity)
        {
            (_prevVelocity, _timestampVelocity) = (heading, Clock.RealTime + SealTime);
        }

        return new() { Tag = Clock.RealTime >= _timestampVelocity ? StreamRecord.Tags.SteadyHeading : StreamRecord.Tags.NewHeading, Heading = heading };
    }
}
