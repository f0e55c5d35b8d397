namespace Bramblemane.Game;

/// <summary>Walks to a place and stops there, or wherever it is interrupted.</summary>
public sealed class MoverMoveToTask(MoverBehaviour mover, Func<Vector3> position) : BaseTask
{
    public override void OnEnter() => mover.WalkToPosition(position(), out _);

    public override void OnExit() => mover.Stop();

    public override ReturnState Process() => mover.IsPathComplete() ? ReturnState.Success : ReturnState.Running;
}

/// <summary>As <see cref="MoverMoveToTask"/>, for those that have no mover.</summary>
public sealed class NMAMoveToTask(NavigationAgent agent, Func<Vector3> position) : BaseTask
{
    public override void OnEnter() => agent.SetDestination(position());

    public override void OnExit() => agent.DropPath();

    public override ReturnState Process() => agent.HasPath || agent.IsPathPending ? ReturnState.Running : ReturnState.Success;
}

/// <summary>Turns somebody bit by bit; the largest turn is meant for one step.</summary>
public abstract class RotateTask(Func<SceneObject> source, Func<float> maxDegreesDelta) : BaseTask
{
    private const float CloseEnough = 1;

    protected SceneObject Source => source();

    protected ReturnState TurnTo(Quaternion wanted)
    {
        var transform = Source.Transform;
        var likeness = MathF.Min(MathF.Abs(Quaternion.Dot(transform.Rotation, wanted)), 1);
        var angle = 2 * MathF.Acos(likeness) * Turn.ToDegrees;
        if (angle <= CloseEnough)
        {
            return ReturnState.Success;
        }

        transform.Rotation = Quaternion.Slerp(transform.Rotation, wanted, MathF.Min(1, maxDegreesDelta() / angle));
        return ReturnState.Running;
    }
}

public sealed class RotateTowardsSceneObjectTask(Func<SceneObject> source, Func<float> maxDegreesDelta, Func<SceneObject> target)
    : RotateTask(source, maxDegreesDelta)
{
    public override ReturnState Process()
    {
        // Level, or people lean back when somebody stands on a hill.
        var direction = VectorUtils.FlatDirection(Source.Transform.Position, target().Transform.Position);
        return direction == Vector3.Zero ? ReturnState.Success : TurnTo(Turn.Look(direction));
    }
}

/// <summary>Asks once, when it begins, where to turn.</summary>
public sealed class RotateTowardsRotationTask(Func<SceneObject> source, Func<float> maxDegreesDelta, Func<Quaternion> rotation)
    : RotateTask(source, maxDegreesDelta)
{
    private Quaternion _targetRotation;

    public override void OnEnter() => _targetRotation = rotation();

    public override ReturnState Process() => TurnTo(_targetRotation);
}

/// <summary>Faces somebody at once and stays upright.</summary>
public sealed class LookAtSceneObjectTask(Func<SceneObject> source, Func<SceneObject> target) : BaseTask
{
    public override ReturnState Process()
    {
        var transform = source().Transform;
        var direction = (target().Transform.Position - transform.Position) with { Y = 0 };
        if (direction != Vector3.Zero)
        {
            transform.Rotation = Turn.Look(direction);
        }

        return ReturnState.Success;
    }
}
