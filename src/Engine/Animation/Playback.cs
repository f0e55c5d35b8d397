namespace Bramblemane.Engine;

/// <summary>One state being played: how far it is, and which clips make its posture.</summary>
internal sealed class Playback(Animator animator)
{
    /// <summary>
    /// The limits of the playback speed, which is adapted so that the feet match the ground; beyond them the feet slide.
    /// </summary>
    private const float SlowestStride = 0.6f;
    private const float QuickestStride = 1.7f;

    private IClip?[] _clips = [];
    private double _rounds;
    private double _stillRounds;
    private double _toldUntil;
    private float _gait;

    public StateNode? Node { get; private set; }

    private double? CarrierSteps => Node?.State.Gaits?.IsCarried == true ? animator.CarrierSteps : null;

    /// <summary>False for a state without a clip, under which the lower layers show.</summary>
    public bool HasPosture => Array.Exists(_clips, static clip => clip is not null);

    /// <summary>How much of the clip has played; above 1 when it has begun again.</summary>
    public float PlayedShare => HasPosture ? (float)_rounds : 1;

    /// <summary>Steps taken in a blend of gaits; nothing else has any.</summary>
    public double? Steps => Node?.Gaits.Length > 0 ? _rounds + (Node.OffsetBy < 0 ? 0 : animator.Values.Read(Node.OffsetBy)) : null;

    /// <summary>The posture does not change any more.</summary>
    public bool IsOver => !HasPosture || (Node!.Gaits.Length == 0 && !_clips[0]!.IsLoop && _rounds >= 1);

    public void Begin(StateNode? node)
    {
        Node = node;
        _clips = node is null ? [] : animator.ClipsOf(node);
        _rounds = CarrierSteps ?? 0;
        _stillRounds = 0;
        _toldUntil = _rounds - 1e-9;
        _gait = node is null ? 0 : animator.Values.Read(node.GaitBy);
    }

    /// <summary>The body has got other clips: goes on in them from the same place.</summary>
    public void Rebind() => _clips = Node is null ? [] : animator.ClipsOf(Node);

    public void Advance(float seconds)
    {
        if (!HasPosture || seconds <= 0)
        {
            return;
        }

        var speed = Node!.State.Speed * (Node.SpeedBy < 0 ? 1 : animator.Values.Read(Node.SpeedBy));
        if (Node.Gaits.Length > 0)
        {
            AdvanceGaits(seconds * speed);
            return;
        }

        var clip = _clips[0]!;
        _rounds += clip.Seconds <= 0 ? 1 : seconds * speed / clip.Seconds;
        if (!clip.IsLoop)
        {
            _rounds = Math.Clamp(_rounds, 0, 1);
        }
    }

    /// <summary>Calls what the clip announces between the last call and now.</summary>
    public void RaiseCalls()
    {
        var from = _toldUntil;
        _toldUntil = _rounds;
        if (Node is not { } node || LeadingClip() is not { } clip || clip.Seconds <= 0)
        {
            return;
        }

        ClipCalls.RaisePassed(animator.SceneObject, clip, from, _toldUntil);
        foreach (var (seconds, operation, argument) in node.Calls)
        {
            if (Node == node && ClipCalls.IsPassed(seconds, clip, from, _toldUntil))
            {
                ClipCalls.Raise(animator.SceneObject, operation, argument);
            }
        }
    }

    public void Sample(IPoseBuffer pose, IPoseBuffer scratch)
    {
        var offset = Node!.OffsetBy < 0 ? 0 : animator.Values.Read(Node.OffsetBy);
        if (Node.Gaits.Length == 0)
        {
            pose.Sample(_clips[0]!, SecondsIn(_clips[0]!, _rounds + offset));
            return;
        }

        var (lower, upper, share) = Neighbours();
        var (from, to) = (_clips[lower] ?? _clips[upper], _clips[upper] ?? _clips[lower]);
        if (from is null || to is null)
        {
            return;
        }

        pose.Sample(from, SecondsIn(from, offset + RoundsOf(lower)));
        if (share > 0 && from != to)
        {
            scratch.Sample(to, SecondsIn(to, offset + RoundsOf(upper)));
            pose.Mix(scratch, share);
        }
    }

    private static float SecondsIn(IClip clip, double rounds) =>
        (float)((clip.IsLoop ? rounds - Math.Floor(rounds) : Math.Clamp(rounds, 0, 1)) * clip.Seconds);

    private double RoundsOf(int gait) => PaceOf(gait) > 0 ? _rounds : _stillRounds;

    private float PaceOf(int gait) =>
        Node!.Gaits[gait].Pace > 0 ? Node.Gaits[gait].Pace : _clips[gait] is ClipData clip ? clip.Pace : 0;

    private void AdvanceGaits(float seconds)
    {
        var blend = Node!.State.Gaits!;
        var wanted = animator.Values.Read(Node.GaitBy);
        if (animator.WalksAbout)
        {
            // The gait has to fit the real speed: no gallop from a standstill or on the spot.
            wanted = MathF.Min(wanted, GaitAt(animator.GroundSpeed));
        }

        _gait = blend.Smooth <= 0 ? wanted : _gait + ((wanted - _gait) * (1 - MathF.Exp(-3 * seconds / blend.Smooth)));
        if (MathF.Abs(_gait - wanted) < 0.002f)
        {
            _gait = wanted;
        }

        var (lower, upper, share) = Neighbours();
        var (slow, quick) = (Stride(lower), Stride(upper));
        if (_clips[lower] is { Seconds: > 0 } still && slow.Rate == 0)
        {
            _stillRounds += seconds / still.Seconds;
        }

        // Between standing and walking the steps get shorter, not slower.
        var rate = slow.Rate == 0 ? quick.Rate : quick.Rate == 0 ? slow.Rate : float.Lerp(slow.Rate, quick.Rate, share);
        var length = float.Lerp(slow.Length, quick.Length, share);
        if (length > 0 && animator.GroundSpeed > 0)
        {
            rate *= Math.Clamp(animator.GroundSpeed / (length * rate), SlowestStride, QuickestStride);
        }

        _rounds = CarrierSteps ?? _rounds + (seconds * rate);
    }

    /// <summary>The gait whose feet cover the ground at that speed.</summary>
    private float GaitAt(float speed)
    {
        var (places, slower) = (Node!.GaitPlaces, 0f);
        for (var gait = 1; gait < places.Length; gait++)
        {
            var pace = PaceOf(gait);
            if (speed < pace)
            {
                return float.Lerp(places[gait - 1], places[gait], (speed - slower) / (pace - slower));
            }

            slower = pace;
        }

        return places[^1];
    }

    /// <summary>Steps a second and metres a step; none for a clip that stands still.</summary>
    private (float Rate, float Length) Stride(int gait) =>
        _clips[gait] is { Seconds: > 0 } clip && PaceOf(gait) > 0
            ? (1 / clip.Seconds, PaceOf(gait) * clip.Seconds)
            : (0, 0);

    private IClip? LeadingClip()
    {
        if (Node!.Gaits.Length == 0)
        {
            return _clips.Length > 0 ? _clips[0] : null;
        }

        var (lower, upper, share) = Neighbours();
        var leading = share > 0.5f ? upper : lower;
        return PaceOf(leading) > 0 ? _clips[leading] : null;
    }

    private (int Lower, int Upper, float Share) Neighbours()
    {
        var places = Node!.GaitPlaces;
        var upper = 0;
        while (upper < places.Length - 1 && places[upper] < _gait)
        {
            upper++;
        }

        if (upper == 0 || _gait >= places[upper])
        {
            return (upper, upper, 0);
        }

        return (upper - 1, upper, (_gait - places[upper - 1]) / (places[upper] - places[upper - 1]));
    }
}
