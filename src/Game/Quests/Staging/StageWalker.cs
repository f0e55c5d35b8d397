namespace Bramblemane.Game;

/// <summary>Walks a figure of a scripted scene over open ground, without navigation, and tells its animator the gait.</summary>
public sealed class StageWalker : Component
{
    private const float DegreesPerSecond = 70;

    private static readonly int ForwardHash = Animator.Hash("Forward");

    [Sibling]
    private Animator _animator = null!;

    /// <summary>Metres a second.</summary>
    [Authored]
    private float _speed = 1.1f;

    /// <summary>The gait that fits the speed: 0.5 walks, 0.75 trots.</summary>
    [Authored]
    private float _gait = 0.5f;

    /// <summary>One step in a curve towards the goal.</summary>
    public void Steer(Vector3 goal)
    {
        var heading = Turn.YawOf(Transform.Forward);
        var most = DegreesPerSecond * Clock.Delta;
        Transform.Rotation = Turn.Yaw(heading + Math.Clamp(Turn.Difference(heading, Turn.YawOf(goal - Transform.Position)), -most, most));
        Move(Transform.Forward * (_speed * Clock.Delta));
    }

    /// <summary>One step straight to the goal without turning, backwards if need be. False when it stands there.</summary>
    public bool Edge(Vector3 goal)
    {
        const float There = 0.01f;
        var way = (goal - Transform.Position).Flattened();
        if (way.Length() < There)
        {
            _animator.SetFloat(ForwardHash, 0);
            return false;
        }

        Move(way * Math.Min(1, _speed * Clock.Delta / way.Length()));
        return true;
    }

    private void Move(Vector3 step)
    {
        var place = Transform.Position + step;
        Transform.Position = place with { Y = Terrain.Current!.HeightAt(place.X, place.Z) };
        _animator.SetFloat(ForwardHash, _gait);
    }
}
