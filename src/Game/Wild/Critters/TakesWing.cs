namespace Bramblemane.Game;

/// <summary>Lifts a bird's model off the ground while it flees; what steers it stays on the navigation mesh below.</summary>
public sealed class TakesWing : Component
{
    [Sibling]
    private Animator _animator = null!;

    private NavigationAgent? _agent;

    /// <summary>The number of the animation in which it flies.</summary>
    [Authored]
    private int _animation = 2;

    [Authored]
    private float _height = 2.2f;

    /// <summary>In metres a second.</summary>
    [Authored]
    private float _climbSpeed = 3;

    protected override void OnStart() => _agent = SceneObject.GetInParents<NavigationAgent>();

    protected override void OnLateStep()
    {
        const float GlideSlope = 0.5f;
        var ceiling = _agent is { HasPath: true } ? Math.Min(_height, _agent.RemainingDistance * GlideSlope) : _height;
        var wanted = _animator.GetAnimation() == _animation ? ceiling : 0;
        var most = _climbSpeed * Clock.Delta;
        var place = Transform.LocalPosition;
        if (place.Y != wanted)
        {
            Transform.LocalPosition = place with { Y = Math.Clamp(wanted, place.Y - most, place.Y + most) };
        }
    }
}
