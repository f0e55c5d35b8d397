using static Bramblemane.Protocol.RoomMessage;

namespace Bramblemane.Game;

/// <summary>Lets a replica do what its owner's records say, and spreads each change of heading or pose over the next steps.</summary>
public sealed class NetworkUnitReader(MoverBehaviour mover)
{
    private const int Steps = NetworkConst.SerializationRate;

    /// <summary>Degrees that the replica walks towards, and is to walk towards; null unless it is steered.</summary>
    private float? _heading;
    private float _headingTarget;

    /// <summary>Null unless it settles on a pose.</summary>
    private Vector3? _positionTarget;
    private float _metresPerStep;
    private float _degreesPerStep;

    public void Read(StreamRecord record)
    {
        if (!NetworkUtils.IsPlausible(record.Point, record.Heading))
        {
            return;
        }

        switch (record.Tag)
        {
            case StreamRecord.Tags.NewHeading or StreamRecord.Tags.SteadyHeading:
                SetMoverEnabled(true);
                _headingTarget = Turn.YawOf(NetworkUtils.PlanarFloatToDirection(record.Heading));
                (_heading, _positionTarget) = (_heading ?? _headingTarget, null);
                _degreesPerStep = MathF.Abs(Turn.Difference(_heading.Value, _headingTarget)) / Steps;
                break;
            case StreamRecord.Tags.Pose:
                SetMoverEnabled(false);
                (_heading, _positionTarget, _headingTarget) = (null, record.Point, record.Heading);
                _metresPerStep = Vector3.Distance(mover.Transform.Position, record.Point) / Steps;
                _degreesPerStep = MathF.Abs(Turn.Difference(Turn.YawOf(mover.Transform.Forward), _headingTarget)) / Steps;
                break;
            case StreamRecord.Tags.Destination:
                SetMoverEnabled(true);
                (_heading, _positionTarget) = (null, null);
                mover.WalkToPosition(record.Point, out _);
                break;
        }
    }

    /// <summary>Until the next record the replica does nothing by itself.</summary>
    public void Rest()
    {
        (_heading, _positionTarget) = (null, null);
        SetMoverEnabled(false);
    }

    public void Step()
    {
        if (_heading is { } heading)
        {
            _heading = TurnedFrom(heading);
            mover.WalkDirection(Vector3.Transform(Vector3.UnitZ, Turn.Yaw(_heading.Value)));
        }
        else if (_positionTarget is { } target)
        {
            var transform = mover.Transform;
            var way = target - transform.Position;
            transform.SetPose(
                way.Length() <= _metresPerStep ? target : transform.Position + (way.NormalizedOrZero() * _metresPerStep),
                NetworkUtils.PlanarFloatToQuaternion(TurnedFrom(Turn.YawOf(transform.Forward))));
        }
    }

    private float TurnedFrom(float degrees) => degrees + Math.Clamp(Turn.Difference(degrees, _headingTarget), -_degreesPerStep, _degreesPerStep);

    /// <summary>Switching stops a mover, also to what it was.</summary>
    private void SetMoverEnabled(bool isEnabled)
    {
        if (mover.MoverEnabled != isEnabled)
        {
            mover.MoverEnabled = isEnabled;
        }
    }
}
