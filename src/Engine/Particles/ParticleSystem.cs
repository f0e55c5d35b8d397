using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>What becomes of an effect's object when its last particle is gone.</summary>
public enum ParticleStopAction
{
    None,

    /// <summary>The object is destroyed.</summary>
    Destroy,
}

/// <summary>
/// Shows a <see cref="ParticleEffect"/> at its object, from the moment that is switched on unless it is told to wait.
/// All its particles are drawn together.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    private static readonly List<ParticleInstance> Instances = [];
    private static readonly GpuMesh Quad = new(new MeshData([Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(1, 0)], [0, 1, 2, 0, 2, 3]));

    private readonly Random _random = new(Chance.Source.Next());
    private Particle[] _particles = [];
    private int _count;
    private float _owed;
    private double _time;
    private bool _isEmitting;
    private bool _wasStopped;
    private bool _hasReported = true;
    private Bounds _bounds;

    public ParticleSystem() => CastsShadow = false;

    /// <summary>Raised when it has ended by itself or was stopped and its last particle, and those of the systems below it, are gone.</summary>
    public event Action<ParticleSystem>? Ended;

    [Authored]
    public ParticleEffect? Effect { get; set; }

    [Authored]
    public bool PlaysOnEnable { get; set; } = true;

    [Authored]
    public ParticleStopAction StopAction { get; set; }

    /// <summary>Goes on while the game is paused.</summary>
    [Authored]
    public bool IsUnscaled { get; set; }

    /// <summary>
    /// What it keeps to without hanging under it. When that is destroyed, the effect stays where it is and runs out.
    /// </summary>
    public Transform? Follows { get; set; }

    /// <summary>Seconds during which it throws out particles.</summary>
    public float Duration => Effect?.Duration ?? 0;

    /// <summary>It still throws out particles or shows some.</summary>
    public bool IsAlive => _isEmitting || _count > 0;

    /// <summary>It was played and has neither ended nor been stopped.</summary>
    public bool IsPlaying => _isEmitting || (_count > 0 && !_hasReported && !_wasStopped);

    public int Count => _count;

    public override Bounds Bounds => _bounds;

    internal override bool IsTransparent => true;

    internal override bool Moves => true;

    /// <summary>Begins from the start; with the systems below it, if they are to come along.</summary>
    public void Play(bool withChildren = true)
    {
        foreach (var system in Affected(withChildren))
        {
            system.Begin();
        }
    }

    /// <summary>Throws out no more; what flies goes on unless it is cleared as well.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        foreach (var system in Affected(withChildren))
        {
            system._isEmitting = false;
            system._wasStopped = true;
            if (clear)
            {
                system._count = 0;
            }
        }

        if (clear)
        {
            ReportEnd();
        }
    }

    internal override void Paint(PaintPass pass)
    {
        if (Effect is not { } effect || _count == 0)
        {
            return;
        }

        Instances.Clear();
        var behind = (1 - pass.Blend) * Clock.Delta;
        var anchor = effect.Attached ? Transform.Position : Vector3.Zero;
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            Instances.Add(particle.Show(effect, anchor, behind));
        }

        var program = pass.Use("particle", "particle");
        program.Set("sheet", 3, ParticleSheet.Picture.Id);
        program.Set("right", effect.Flat ? Vector3.UnitX : Vector3.Transform(Vector3.UnitX, pass.View.Rotation));
        program.Set("up", effect.Flat ? Vector3.UnitZ : Vector3.Transform(Vector3.UnitY, pass.View.Rotation));
        program.Set("cell", ParticleSheet.CellOf(effect.Shape));
        program.Set("shine", effect.Shine);
        Raylib_cs.Rlgl.DisableBackfaceCulling();
        Quad.DrawInstances<ParticleInstance>(CollectionsMarshal.AsSpan(Instances));
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (PlaysOnEnable)
        {
            Begin();
        }
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        _isEmitting = false;
        _count = 0;
    }

    protected internal override void OnLateStep()
    {
        if (Follows is { } point)
        {
            if (point.SceneObject.IsAlive())
            {
                Transform.Position = point.Position;
            }
            else
            {
                Follows = null;
                _isEmitting = false;
            }
        }

        if (!IsAlive || Effect is not { } effect)
        {
            ReportEnd();
            return;
        }

        var seconds = IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        if (seconds <= 0)
        {
            return;
        }

        Move(effect, seconds);
        Emit(effect, seconds);
        _bounds = Around(effect);
    }

    private static MeshVertex Corner(float x, float y) => new()
    {
        Position = new Vector3(x - 0.5f, y - 0.5f, 0),
        Texture = new Vector2(x, y),
    };

    private IEnumerable<ParticleSystem> Affected(bool withChildren) =>
        withChildren ? SceneObject.GetAllInChildren<ParticleSystem>(inactiveToo: true) : [this];

    private void Begin()
    {
        if (Effect is not { } effect || !SceneObject.IsActive)
        {
            return;
        }

        if (_particles.Length < effect.Most)
        {
            _particles = new Particle[effect.Most];
            _count = 0;
        }

        _time = 0;
        _owed = effect.Burst;
        _isEmitting = true;
        _wasStopped = false;
        _hasReported = false;
    }

    private void Emit(ParticleEffect effect, float seconds)
    {
        if (!_isEmitting)
        {
            return;
        }

        _owed += effect.Rate * seconds;
        for (; _owed >= 1; _owed--)
        {
            if (_count < _particles.Length)
            {
                _particles[_count++] = Particle.Throw(effect, effect.Attached ? Vector3.Zero : Transform.Position, Transform, _random);
            }
        }

        _time += seconds;
        if (_time < effect.Duration - Clock.Tolerance)
        {
            return;
        }

        _time = 0;
        _owed += effect.Loop ? effect.Burst : 0;
        _isEmitting = effect.Loop;
    }

    private void Move(ParticleEffect effect, float seconds)
    {
        var floor = effect.Attached ? 0 : Transform.Position.Y;
        for (var index = _count - 1; index >= 0; index--)
        {
            if (!_particles[index].Move(effect, seconds, floor))
            {
                _particles[index] = _particles[--_count];
            }
        }
    }

    private Bounds Around(ParticleEffect effect)
    {
        var anchor = effect.Attached ? Transform.Position : Vector3.Zero;
        var (least, most) = (Transform.Position, Transform.Position);
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            least = Vector3.Min(least, particle.Position + anchor);
            most = Vector3.Max(most, particle.Position + anchor);
        }

        var margin = new Vector3((effect.Size.Most * effect.Growth.Max()) + effect.Sway);
        return new Bounds(least - margin, most + margin);
    }

    private void ReportEnd()
    {
        if (_hasReported || SceneObject.GetAllInChildren<ParticleSystem>().Any(system => system.IsAlive))
        {
            return;
        }

        _hasReported = true;
        Ended?.Invoke(this);
        if (StopAction == ParticleStopAction.Destroy)
        {
            SceneObject.Destroy();
        }
    }
}
