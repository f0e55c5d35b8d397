/*
 * Plays a sorted list of parts, each a tween or a call, by moving one point in time along it. The
 * base class turns the clock into a round and a share; Show finishes the rounds passed since the
 * last step, and Scrub then takes the parts forwards or backwards to the new time. The round and
 * time last shown are kept between steps, so undoing the parts has to reset them too.
 */
namespace Bramblemane.Engine;

/// <summary>
/// Tweens, pauses and calls on one line of time, which can run, repeat and turn back as a whole. It takes over what is put
/// into it: that no longer runs by itself.
/// </summary>
public sealed class TweenSequence : Tween
{
    /// <summary>
    /// Lies before time 0, so the first Scrub after an undo counts as forward.
    /// </summary>
    private const double BeforeAll = -1;

    private readonly List<Part> _parts = [];
    private float _seconds;
    private float _lastAppended;
    private int _round;
    private double _time = BeforeAll;

    /// <summary>A sequence that ends with <paramref name="owner"/>.</summary>
    public TweenSequence(Living owner)
        : base(owner) => Ease = Ease.Linear;

    public override float Duration => _seconds;

    /// <summary>Adds a tween behind everything that is there.</summary>
    public TweenSequence Append(Tween tween) => Insert(_seconds, tween);

    /// <summary>Adds a tween that begins together with the one appended last.</summary>
    public TweenSequence Join(Tween tween) => Insert(_lastAppended, tween);

    public TweenSequence Insert(float seconds, Tween tween)
    {
        // Checked before the hand-over, so a refused tween goes on running by itself.
        if (tween.Rounds == Endless)
        {
            throw new ArgumentException("A tween without end cannot be part of a sequence; repeat the sequence instead.", nameof(tween));
        }

        tween.HandOver();
        _lastAppended = seconds;
        Add(new Part(seconds, tween, null));
        // Measured only here, so delay and rounds must be set before: two rounds of 1 s with a
        // delay of 0.5, put in at 1, reach to 3.5.
        _seconds = Math.Max(_seconds, seconds + tween.Delay + (float)tween.TotalSeconds);
        return this;
    }

    /// <summary>Lets time pass before whatever is appended next.</summary>
    public TweenSequence Hold(float seconds)
    {
        // A Join after this begins with the pause, an Append after it.
        _lastAppended = _seconds;
        _seconds += seconds;
        return this;
    }

    public TweenSequence Call(Action call) => Call(_seconds, call);

    public TweenSequence Call(float seconds, Action call)
    {
        Add(new Part(seconds, null, call));
        _seconds = Math.Max(_seconds, seconds);
        return this;
    }

    internal override void EndFor(Living living, bool complete)
    {
        if (BelongsTo(living))
        {
            base.EndFor(living, complete);
            return;
        }

        // A stopped part is passed over from then on, while the line keeps its length.
        foreach (var part in _parts)
        {
            part.Tween?.EndFor(living, complete);
        }
    }

    /// <summary>
    /// Nothing to remember here: each part notes its own start when it is first shown.
    /// </summary>
    private protected override void Begin()
    {
    }

    private protected override void Show(int round, float share)
    {
        // A long step may pass several rounds; each is run to its end so that no call is left out.
        // On a 2 s line, going from 1.5 to 4.5 finishes rounds 0 and 1, then shows 0.5 of round 2.
        while (_round < round && !HasStopped)
        {
            Scrub(EndOf(_round));
            _round++;
            if (LoopKind != LoopKind.Yoyo)
            {
                UndoParts();
            }
        }

        while (_round > round && !HasStopped)
        {
            Scrub(_seconds - EndOf(_round));
            _round--;
            if (LoopKind != LoopKind.Yoyo)
            {
                Scrub(_seconds);
            }
        }

        // Some eases leave 0 to 1, but the line has no time out there.
        Scrub(Math.Clamp(Ease.At(Mirror(round, share)), 0, 1) * (double)_seconds);
    }

    /// <summary>
    /// Replaces the inherited way through Show, which would run calls while going back.
    /// </summary>
    private protected override void Reset()
    {
        UndoParts();
        _round = 0;
    }

    /// <summary>
    /// An odd yoyo round ends at 0, any other at the full length.
    /// </summary>
    private double EndOf(int round) => Mirror(round, 1) * _seconds;

    private void Add(Part part)
    {
        // Behind all that begin at the same time, so that calls run in the order they were written.
        var place = _parts.FindIndex(other => other.At > part.At);
        _parts.Insert(place < 0 ? _parts.Count : place, part);
    }

    private void UndoParts()
    {
        // Last to first, so that where parts change the same value, the earliest start is what
        // remains.
        for (var index = _parts.Count - 1; index >= 0; index--)
        {
            _parts[index].HasArrived = false;
            _parts[index].Tween?.Undo();
        }

        _time = BeforeAll;
    }

    private void Scrub(double time)
    {
        var from = _time;
        _time = time;
        if (time >= from)
        {
            // The list is sorted by start, so the first part that lies ahead ends the loop.
            for (var index = 0; index < _parts.Count && _parts[index].At <= time + Clock.Tolerance && !HasStopped; index++)
            {
                _parts[index].GoForward(from, time);
            }

            return;
        }

        for (var index = _parts.Count - 1; index >= 0 && !HasStopped; index--)
        {
            _parts[index].GoBack(from, time);
        }
    }

    private sealed class Part(float at, Tween? tween, Action? call)
    {
        public float At => at;

        public Tween? Tween => tween;

        /// <summary>The last forward run has reached this part's end.</summary>
        public bool HasArrived { get; set; }

        private bool IsGone => tween is null || tween.HasStopped || tween.HasLostTarget;

        public void GoForward(double from, double to)
        {
            if (HasArrived)
            {
                return;
            }

            if (call is not null)
            {
                // Set before the call, which may itself move the sequence and would otherwise run
                // again.
                HasArrived = true;
                call();
                return;
            }

            // Negative during the delay, when ShowAt shows nothing and returns false.
            if (IsGone || !tween!.ShowAt(to - at - tween.Delay, backwards: false))
            {
                return;
            }

            HasArrived = true;
            tween.Completed?.Invoke();
        }

        public void GoBack(double from, double to)
        {
            if (from < at - Clock.Tolerance)
            {
                return;
            }

            if (call is not null)
            {
                // Calls run on the way back too: one at 1 runs when time goes from 1.5 to 0.8.
                if (HasArrived && to < at)
                {
                    HasArrived = false;
                    call();
                }

                return;
            }

            // The new time is still behind the tween's end, so it stays as it is.
            if (IsGone || to - at - tween!.Delay >= tween.TotalSeconds)
            {
                return;
            }

            HasArrived = false;
            // The result is ignored: running back to its start does not invoke a part's Completed.
            tween.ShowAt(Math.Max(0, to - at - tween.Delay), backwards: true);
        }
    }
}
