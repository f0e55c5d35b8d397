/*
 * Touch begins an act of care and enables the component; LetGo disables it, which destroys tool
 * and treat. In between, each late step turns the elapsed seconds into a place along the stroke
 * and a weight from 0 to 1, which Pose uses to bend the model and Carry to size the tool. The
 * weight sinks to 0 as the gesture's seconds run out, but the steps go on until LetGo.
 */
namespace Bramblemane.Game;

/// <summary>Lays the hands of the model beside it onto an animal, on top of what its animator plays. It crouches for small ones.</summary>
public sealed class CaringHands : Component
{
    private const float SecondsToReach = 0.45f;

    /// <summary>What is lower than this is reached from bent knees.</summary>
    private const float ComfortableHeight = 1;
    private const float DeepestCrouch = 0.4f;

    private static readonly Vector3 AbovePalm = new(0, 0.03f, 0);

    [Sibling]
    private SkeletonPose _pose = null!;

    private CareSpot _spot = null!;
    private CareGesture _gesture = null!;
    private SceneObject? _tool;
    private SceneObject? _treat;
    private float _seconds;
    private int _strokes;
    private int _ownVersion;
    private Vector3 _place;

    /// <summary>Where the hand was when it was called to another spot.</summary>
    private Vector3? _before;

    /// <summary>Goes on while the game's time stands still.</summary>
    [Authored]
    private bool _isUnscaled;

    public Vector3 Palm => _pose.PointOf("SlotHandR")!.Position;

    public void Touch(CareSpot spot, CareGesture gesture, Template? treat)
    {
        // Must be read before Enabled is set: a hand already at work slides over from its last
        // place at full weight, while a fresh one has no such place and is eased in by weight.
        _before = Enabled ? _place : null;
        (_spot, _gesture, _seconds, _strokes) = (spot, gesture, 0, 0);
        _tool = gesture.Tool?.Instantiate(Palm, Quaternion.Identity);
        _treat = treat?.Instantiate(Palm, Quaternion.Identity);
        Enabled = true;
    }

    public void LetGo() => Enabled = false;

    protected override void OnDisable()
    {
        _tool.OrNone()?.Destroy();
        _treat.OrNone()?.Destroy();
    }

    protected override void OnLateStep()
    {
        _seconds += _isUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        var strokes = MathF.Max(0, _seconds - SecondsToReach) / _gesture.SecondsPerStroke;
        var (reached, held) = (Ease01(_seconds), Ease01(_gesture.Seconds - _seconds));
        var weight = _before is null ? MathF.Min(reached, held) : held;
        // The cosine leads there and back: with 1 second per stroke, 0.95 seconds give 0.5 strokes
        // and thus the far end, 1.45 the beginning again.
        _place = OnTheWayTo(_spot.PlaceAt(0.5f - (0.5f * MathF.Cos(strokes * MathF.Tau))));
        // Pose adds to what the bones already hold, so it runs once per version of the pose;
        // repeated on the same one, it would lower the hips again.
        if (_pose.Version != _ownVersion)
        {
            Pose(OnTheWayTo(_spot.PlaceAt(0.5f)), weight);
        }

        // With 3 seconds and 1 per stroke, the effect appears at about 0.45, 1.45 and 2.45
        // seconds; from 2.55 on the hand is letting go.
        if (weight == 1 && strokes > _strokes)
        {
            _strokes++;
            _gesture.StrokeEffect?.Instantiate(_place, Quaternion.Identity);
        }

        Carry(weight);

        static float Ease01(float seconds) => Easing.At(Ease.InOutSine, Math.Clamp(seconds / SecondsToReach, 0, 1));

        Vector3 OnTheWayTo(Vector3 place) => Vector3.Lerp(_before ?? place, place, reached);
    }

    /// <param name="middle">Of the stroke; the knees don't follow every one.</param>
    private void Pose(Vector3 middle, float weight)
    {
        Crouch(Math.Clamp(ComfortableHeight - Transform.ToLocal(middle).Y, 0, DeepestCrouch) * weight);
        Reach("R", _place, weight);
        if (_spot.PlaceOfLeftHand is { } left)
        {
            Reach("L", left, weight);
        }

        _pose.Changed();
        _ownVersion = _pose.Version;
    }

    /// <summary>
    /// The legs first draw the feet up by the depth, then the hips sink by as much, which brings
    /// the feet back to the ground with bent knees.
    /// </summary>
    private void Crouch(float depth)
    {
        foreach (var side in (ReadOnlySpan<string>)["L", "R"])
        {
            var leg = Limb.Of(_pose.Skeleton!, "Thigh" + side, "Shin" + side, "Foot" + side);
            var foot = _pose.InModel(leg.Tip);
            leg.Stretch(_pose, foot.Position + new Vector3(0, depth, 0), foot.Rotation);
        }

        _pose.Bones[_pose.Skeleton!.IndexOf("Hips")].Position -= new Vector3(0, depth, 0);
    }

    /// <summary>The hand keeps the rotation that the animator gave it; the arm moves its palm to the place.</summary>
    private void Reach(string side, Vector3 place, float weight)
    {
        var arm = Limb.Of(_pose.Skeleton!, "Arm" + side, "Forearm" + side, "Hand" + side);
        var wrist = _pose.InModel(arm.Tip);
        var palm = _pose.InModel(_pose.Skeleton!.IndexOf("SlotHand" + side)).Position;
        // Measured from the palm but applied to the wrist, which works because the hand's rotation
        // is kept.
        var way = Transform.ToLocal(place + (_spot.Outward * _gesture.Gap)) - palm;
        arm.Stretch(_pose, wrist.Position + (way * weight), wrist.Rotation);
    }

    private void Carry(float weight)
    {
        _tool?.Transform.SetPose(Palm, Turn.Look(Vector3.Cross(_spot.Outward, Vector3.UnitY), _spot.Outward));
        _tool?.Transform.LocalScale = new Vector3(Math.Clamp(weight * 4, 0.01f, 1));
        _treat?.Transform.SetPose(Palm + AbovePalm, Transform.Rotation);
        _treat?.ActiveSelf = _seconds < _gesture.TreatIsTakenAt;
    }
}
