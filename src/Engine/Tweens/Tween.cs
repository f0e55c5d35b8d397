namespace Bramblemane.Engine;

/// <summary>What a repeated tween does when one round is over.</summary>
public enum LoopKind
{
    /// <summary>It jumps back to its beginning.</summary>
    Restart,

    /// <summary>It runs back the way it came.</summary>
    Yoyo,

    /// <summary>It goes on from where it is, by the same way again.</summary>
    Increment,
}

/// <summary>
/// A change over time that runs by itself from the next step on. It ends without a callback when its target is destroyed;
/// yield it in a routine to wait for its end.
/// </summary>
public abstract class Tween : Wait
{
    public const int Endless = -1;

    private const double ShortestRound = 1e-4;

    private readonly Living _target;
    private long _beganInStep;
    private double _position;
    private bool _hasBegun;

    protected Tween(Living target)
    {
        _target = target;
        _beganInStep = Clock.Step;
        Tweens.Add(this);
    }

    /// <summary>One round in seconds.</summary>
    public abstract float Duration { get; }

    public bool IsBackwards { get; private set; }

    /// <summary>How fast it runs; 2 is double speed.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>True while it runs or waits for its delay to pass.</summary>
    public bool IsPlaying => IsRunning && !IsPaused;

    public bool IsPaused { get; private set; }

    internal float Delay { get; private set; }

    internal double TotalSeconds => Rounds == Endless ? double.PositiveInfinity : Round * Rounds;

    internal bool HasLostTarget => _target.IsDestroyed;

    internal bool IsRunning { get; set; }

    /// <summary>Whether the list of running tweens still holds it.</summary>
    internal bool IsListed { get; set; }

    internal Living Target => _target;

    internal Ease Ease { get; set; }

    internal int Rounds { get; set; } = 1;

    internal LoopKind LoopKind { get; set; }

    internal bool IsUnscaled { get; set; }

    internal Action? Stepped { get; set; }

    internal Action? Completed { get; set; }

    internal bool HasStopped { get; private set; }

    private double Round => Math.Max(Duration, ShortestRound);

    /// <summary>Goes on towards the end, from where it is; a completed one has to be rewound first.</summary>
    public void Play() => Run(backwards: false);

    /// <summary>Runs back to the beginning, from where it is.</summary>
    public void PlayBackwards() => Run(backwards: true);

    public void Pause() => IsPaused = true;

    /// <summary>Back to the beginning, as if it had never run, and paused there.</summary>
    public void Rewind()
    {
        Undo();
        _position = 0;
        IsPaused = true;
    }

    /// <summary>Ends it for good where it is; none of its callbacks runs any more.</summary>
    public void Stop()
    {
        HasStopped = true;
        IsRunning = false;
    }

    /// <summary>Jumps to the end. Its callbacks have run when this returns. An endless tween has no end and only stops.</summary>
    public void Complete()
    {
        if (!IsRunning || HasStopped || HasLostTarget)
        {
            return;
        }

        if (Rounds == Endless)
        {
            Stop();
            return;
        }

        IsBackwards = false;
        MoveTo(TotalSeconds);
    }

    internal void SetDelay(float seconds)
    {
        Delay = seconds;
        _position = -seconds;
    }

    internal bool BelongsTo(Living living) => _target == living;

    /// <summary>Takes it out of the run; a sequence moves it from now on.</summary>
    internal void HandOver()
    {
        IsRunning = false;
        _position = 0;
    }

    internal void Advance()
    {
        // What began in this step stands at its beginning when the step ends.
        if (IsPaused || _beganInStep == Clock.Step)
        {
            return;
        }

        var passed = (double)(IsUnscaled ? Clock.UnscaledDelta : Clock.Delta) * TimeScale;
        if (passed > 0)
        {
            MoveTo(IsBackwards ? _position - passed : _position + passed);
        }
    }

    /// <summary>Goes to a moment counted from the beginning, and ends when that is where it was heading.</summary>
    internal void MoveTo(double position)
    {
        if (ShowAt(position, IsBackwards) && !HasStopped)
        {
            IsRunning = false;
            Completed?.Invoke();
        }
    }

    /// <summary>Shows the state at a moment; true when that is the last one in its direction.</summary>
    internal bool ShowAt(double position, bool backwards)
    {
        var total = TotalSeconds;
        var arrives = backwards ? position <= Clock.Tolerance : position >= total - Clock.Tolerance;
        _position = !arrives ? position : backwards ? 0 : total;
        if (_position < 0)
        {
            return false;
        }

        if (!_hasBegun)
        {
            _hasBegun = true;
            Begin();
        }

        var round = (int)Math.Min(Math.Floor(_position / Round), Rounds == Endless ? int.MaxValue : Rounds - 1);
        Show(round, Duration <= 0 ? 1 : (float)((_position - (round * Round)) / Round));
        Stepped?.Invoke();
        return arrives;
    }

    /// <summary>Back to the state in which it began, without a callback.</summary>
    internal void Undo()
    {
        if (_hasBegun && !HasLostTarget)
        {
            Reset();
        }
    }

    /// <summary>Ends what moves <paramref name="living"/> or was started for it.</summary>
    internal virtual void EndFor(Living living, bool complete)
    {
        if (!BelongsTo(living))
        {
            return;
        }

        if (complete)
        {
            Complete();
        }
        else
        {
            Stop();
        }
    }

    protected internal override bool IsOver() => !IsRunning;

    /// <summary>Remembers where the target stands, in the moment the movement begins.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the state at a share of a round; rounds count from 0.</summary>
    private protected abstract void Show(int round, float share);

    /// <summary>The share as time runs in this round: every second round of a yoyo runs back.</summary>
    private protected float Mirror(int round, float share) => LoopKind == LoopKind.Yoyo && round % 2 == 1 ? 1 - share : share;

    private protected virtual void Reset() => Show(0, 0);

    private void Run(bool backwards)
    {
        if (HasStopped || HasLostTarget)
        {
            return;
        }

        IsBackwards = backwards;
        IsPaused = false;
        _beganInStep = Clock.Step;
        Tweens.Add(this);
    }
}
