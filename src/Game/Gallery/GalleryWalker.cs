namespace Bramblemane.Game;

/// <summary>Strolls from place to place for ever, so that one can watch how agents find their ways and pass each other.</summary>
public sealed class GalleryWalker : Component
{
    private Random _random = new(0);
    private Vector3 _home;
    private double _restsUntil;

    /// <summary>How far from where it began it strolls.</summary>
    public float Reach = 20;

    /// <summary>The longest rest between two walks.</summary>
    public float Rest = 4;

    /// <summary>With this it does not stroll but goes there and back, as seen from where it began.</summary>
    public Vector3 Errand;

    protected override void OnStart()
    {
        _home = Transform.Position;
        _random = new Random(((int)_home.X * 1000) + (int)_home.Z);
    }

    protected override void OnStep()
    {
        if (Get<NavigationAgent>() is not { } agent)
        {
            return;
        }

        // Animals walk at half and run at full of what their animator calls forward.
        const float WalkingSpeed = 2.2f;
        var speed = agent.Velocity.Length();
        Get<Animator>()?.SetFloat("Forward", speed < 0.05f ? 0 : speed <= WalkingSpeed ? 0.5f : 1);
        if (agent.HasPath)
        {
            _restsUntil = Clock.Time + (_random.NextSingle() * Rest);
            return;
        }

        if (Clock.Time < _restsUntil)
        {
            return;
        }

        if (Navigation.TryFindNearest(ChoosePlace(), 8, out var goal, radius: agent.Radius))
        {
            agent.Speed = _random.Next(4) == 0 ? 5 : 1.6f;
            agent.SetDestination(goal);
        }
    }

    private Vector3 ChoosePlace()
    {
        if (Errand != Vector3.Zero)
        {
            return Vector3.Distance(Transform.Position, _home) < Errand.Length() / 2 ? _home + Errand : _home;
        }

        var direction = Turn.Yaw(_random.NextSingle() * 360);
        return _home + Vector3.Transform(new Vector3(0, 0, Reach * MathF.Sqrt(_random.NextSingle())), direction);
    }
}
