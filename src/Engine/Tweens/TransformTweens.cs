using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Tweens that move, turn and size an object; they end with it.</summary>
public static class TransformTweens
{
    public static ValueTween<Vector3> TweenPosition(this Transform transform, Vector3 end, float seconds) =>
        Tweens.Move(transform.SceneObject, () => transform.Position, value => transform.Position = value, end, seconds);

    public static ValueTween<Vector3> TweenLocalPosition(this Transform transform, Vector3 end, float seconds) =>
        Tweens.Move(transform.SceneObject, () => transform.LocalPosition, value => transform.LocalPosition = value, end, seconds);

    public static ValueTween<Quaternion> TweenRotation(this Transform transform, Quaternion end, float seconds) =>
        Tweens.Move(transform.SceneObject, () => transform.Rotation, value => transform.Rotation = value, end, seconds);

    public static ValueTween<Quaternion> TweenLocalRotation(this Transform transform, Quaternion end, float seconds) =>
        Tweens.Move(transform.SceneObject, () => transform.LocalRotation, value => transform.LocalRotation = value, end, seconds);

    public static ValueTween<Vector3> TweenScale(this Transform transform, Vector3 end, float seconds) =>
        Tweens.Move(transform.SceneObject, () => transform.LocalScale, value => transform.LocalScale = value, end, seconds);

    public static ValueTween<Vector3> TweenScale(this Transform transform, float end, float seconds) =>
        transform.TweenScale(new Vector3(end), seconds);

    /// <summary>Turns by degrees about each axis. Several such turns of one object add up.</summary>
    public static ValueTween<Vector3> TweenTurnBy(this Transform transform, Vector3 degrees, float seconds)
    {
        var turned = Vector3.Zero;
        return Tweens.Move(transform.SceneObject, () => Vector3.Zero, Turn, degrees, seconds);

        void Turn(Vector3 value)
        {
            TurnSum.Of(transform).Add(value - turned);
            turned = value;
        }
    }

    /// <summary>Moves in <paramref name="jumps"/> arcs of the given height.</summary>
    public static ValueTween<Vector3> TweenJump(this Transform transform, Vector3 end, float height, int jumps, float seconds) =>
        new(transform.SceneObject, () => transform.Position, value => transform.Position = value, end, seconds, (from, to, share) =>
        {
            var jump = share >= 1 ? 0 : share * jumps % 1;
            return Vector3.Lerp(from, to, share) + new Vector3(0, 4 * height * jump * (1 - jump), 0);
        });

    /// <summary>
    /// Knocks it off its place by <paramref name="offset"/> and lets it swing back, <paramref name="vibrato"/> times a second.
    /// <paramref name="elasticity"/> is how far it swings to the other side, from 0 to 1.
    /// </summary>
    public static ValueTween<Vector3> PunchPosition(this Transform transform, Vector3 offset, float seconds, int vibrato = 10, float elasticity = 1) =>
        Sway(transform, static t => t.LocalPosition, static (t, v) => t.LocalPosition = v, seconds, Offsets.Punch(offset, seconds, vibrato, elasticity));

    public static ValueTween<Vector3> PunchScale(this Transform transform, Vector3 offset, float seconds, int vibrato = 10, float elasticity = 1) =>
        Sway(transform, static t => t.LocalScale, static (t, v) => t.LocalScale = v, seconds, Offsets.Punch(offset, seconds, vibrato, elasticity));

    /// <summary>
    /// Shakes it about its place, <paramref name="vibrato"/> times a second. <paramref name="randomness"/> is how far, in
    /// degrees, each throw may miss the direct way back.
    /// </summary>
    public static ValueTween<Vector3> ShakePosition(
        this Transform transform, float seconds, Vector3 strength, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
        Sway(transform, static t => t.LocalPosition, static (t, v) => t.LocalPosition = v, seconds, Offsets.Shake(strength, seconds, vibrato, randomness, fadeOut));

    public static ValueTween<Vector3> ShakeTurn(
        this Transform transform, float seconds, Vector3 degrees, int vibrato = 10, float randomness = 90, bool fadeOut = true) =>
        SwayTurn(transform, seconds, Offsets.Shake(degrees, seconds, vibrato, randomness, fadeOut));

    private static ValueTween<Vector3> Sway(
        Transform transform, Func<Transform, Vector3> read, Action<Transform, Vector3> write, float seconds, Offsets offsets) =>
        new ValueTween<Vector3>(
            transform.SceneObject, () => read(transform), value => write(transform, value), Vector3.Zero, seconds, (from, _, share) => from + offsets.At(share))
            .Eased(Ease.Linear);

    private static ValueTween<Vector3> SwayTurn(Transform transform, float seconds, Offsets offsets)
    {
        var start = Quaternion.Identity;
        return new ValueTween<Vector3>(
            transform.SceneObject, ReadStart, value => transform.LocalRotation = Quaternion.Concatenate(Turn.FromDegrees(value), start), Vector3.Zero, seconds, (_, _, share) => offsets.At(share))
            .Eased(Ease.Linear);

        Vector3 ReadStart()
        {
            start = transform.LocalRotation;
            return Vector3.Zero;
        }
    }
}
