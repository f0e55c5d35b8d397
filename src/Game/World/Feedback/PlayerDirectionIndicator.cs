/*
 * Turns its particles towards the animal being befriended and plays them when the player needs the
 * hint. The toggle event sets or clears the animal. While there is one, the step hides the
 * particles if it is not wild, is alerted or has no bait selected for it; otherwise it compares
 * the time stood still and the angle looked away with their limits, and either one is enough to
 * show them.
 */
namespace Bramblemane.Game;

/// <summary>Points at the animal that waits for its treat, when the player stands about or looks away.</summary>
public sealed class PlayerDirectionIndicator : Component
{
    /// <summary>
    /// Compared with a squared distance, so a step of 0.00001 units already counts as moving.
    /// </summary>
    private const float Moved = 1e-10f;

    private IBefriendable? _animal;
    private Player? _player;

    [Sibling]
    private ParticleSystem _particleSystem = null!;

    private Vector3 _lastPosition;
    private double _timeLastMoved;

    /// <summary>Seconds of standing after which it shows.</summary>
    [Authored]
    private float _delay = 1;

    /// <summary>Degrees away from the animal at which it shows at once.</summary>
    [Authored]
    private float _enableOutsideAngle = 45;

    private bool ParticlesEnabled
    {
        // Set on most steps, so it acts on a change alone and does not start particles that
        // already play.
        set
        {
            if (value && !_particleSystem.IsPlaying)
            {
                _particleSystem.Play();
            }
            else if (!value && _particleSystem.IsPlaying)
            {
                _particleSystem.Stop();
            }
        }
    }

    protected override void OnWake() => _player = SceneObject.GetInParents<Player>();

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.ToggleBefriending>(OnToggleBefriending);

    protected override void OnStep()
    {
        if (_animal is not { } animal || !animal.SceneObject.IsAlive())
        {
            return;
        }

        if (!animal.IsWild || animal.Wild.IsAlerted || !animal.Wild.BaitController.HaveSelectedBait)
        {
            ParticlesEnabled = false;
            return;
        }

        var way = animal.Transform.Position - Transform.Position;
        Transform.Rotation = Turn.Look(way);
        if (Vector3.DistanceSquared(Transform.Position, _lastPosition) >= Moved)
        {
            _timeLastMoved = Clock.Time;
        }

        // Compares headings only, so a slope between the two does not count. With the limit at 45
        // and the delay at 1, an animal 50 degrees aside shows the hint at once, and one at 30
        // degrees after more than a second of standing.
        var angle = MathF.Abs(Turn.Difference(Turn.YawOf(way), Turn.YawOf(_player!.Transform.Forward)));
        ParticlesEnabled = Clock.Time - _timeLastMoved > _delay || angle >= _enableOutsideAngle;
        _lastPosition = Transform.Position;
    }

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        _animal = toggled.Befriending ? toggled.Animal : null;
        // Makes the next measured step count as a move, unless the player is at the world's
        // origin, so time stood before the befriending does not use up the delay.
        _lastPosition = default;
        ParticlesEnabled = false;
    }
}
