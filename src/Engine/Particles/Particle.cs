/*
 * Keeps the state of one flying particle. Throw picks its random traits once, Move ages and
 * carries it by one step, and Show works out what is drawn without changing anything. Move alters
 * the struct in place, so it must be called on the stored particle, not on a copy. Show needs a
 * lifetime above 0 and lists with at least one entry, which the effect's content check demands.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>One particle on its way.</summary>
internal struct Particle
{
    /// <summary>
    /// Relative to the anchor that Show adds; the floor passed to Move must be measured in the same
    /// frame.
    /// </summary>
    public Vector3 Position;

    private Vector3 _velocity;
    private Rgba _tint;
    private float _age;
    private float _life;
    private float _size;
    private float _angle;
    private float _spin;
    private float _tumble;
    /// <summary>
    /// From 0 to 1; offsets both sway and tumble, so that particles thrown together do not swing in
    /// step.
    /// </summary>
    private float _phase;

    public static Particle Throw(ParticleEffect effect, Vector3 place, Transform thrower, Random random)
    {
        // Only the thrower's rotation is applied to this offset and to the velocity, so its scale
        // changes neither.
        var offset = effect.Area * new Vector3(Sign(random), Sign(random), Sign(random));
        return new Particle
        {
            Position = place + thrower.DirectionToWorld(offset),
            _velocity = thrower.DirectionToWorld(Scatter(effect.Direction, effect.Spread, random)) * effect.Speed.Pick(random),
            _tint = effect.Tints[random.Next(effect.Tints.Length)],
            _life = effect.Life.Pick(random),
            _size = effect.Size.Pick(random),
            _angle = effect.Turned ? random.NextSingle() * 360 : 0,
            _spin = effect.Spin.Pick(random),
            _tumble = effect.Tumble.Pick(random),
            _phase = random.NextSingle(),
        };
    }

    /// <summary>False when its life is over.</summary>
    public bool Move(ParticleEffect effect, float seconds, float floor)
    {
        _age += seconds;
        if (_age >= _life)
        {
            return false;
        }

        _velocity.Y -= effect.Gravity * seconds;
        // The exponential makes the slowing independent of step length: with a drag of 1, a second
        // leaves about 37 % of the speed, however it is divided.
        _velocity *= MathF.Exp(-effect.Drag * seconds);
        Position += _velocity * seconds;
        _angle += _spin * seconds;
        if (effect.Bounce is { } bounce && Position.Y < floor)
        {
            Position.Y = floor;
            _velocity = new Vector3(_velocity.X * 0.6f, MathF.Abs(_velocity.Y) * bounce, _velocity.Z * 0.6f);
            _spin *= 0.5f;
            _tumble *= 0.5f;
        }

        return true;
    }

    /// <summary>As it is drawn, some seconds before the present step.</summary>
    public readonly ParticleInstance Show(ParticleEffect effect, Vector3 anchor, float behind)
    {
        var share = _age / _life;
        var colour = Pick(effect.Colours, share, Rgba.Lerp);
        var (sway, swayAcross) = MathF.SinCos(((_phase * 2) + (_age * 0.45f)) * MathF.Tau);
        // Sway is added to the drawn place only, so it never builds up in Position or touches the
        // bounce.
        var place = anchor + Position - (_velocity * behind) + (new Vector3(sway, 0, swayAcross) * effect.Sway);
        // Without tumble the phase alone would leave a random fixed width, hence the plain 1.
        var width = _tumble == 0 ? 1 : MathF.Cos((_phase + (_tumble * _age)) * MathF.Tau);
        return new ParticleInstance(
            new Vector4(place, _size * Pick(effect.Growth, share, float.Lerp)),
            new Vector4(colour.R * _tint.R, colour.G * _tint.G, colour.B * _tint.B, colour.A * _tint.A),
            new Vector4(_angle * Turn.ToRadians, width, 0, 0));
    }

    private static float Sign(Random random) => (random.NextSingle() * 2) - 1;

    private static T Pick<T>(T[] values, float share, Func<T, T, float, T> mix)
    {
        // With three values and a share of 0.25, place is 0.5 and index 0, so the first two are
        // mixed half and half. A share of 1 gives the last value.
        var place = share * (values.Length - 1);
        var index = Math.Min((int)place, values.Length - 1);
        return index == values.Length - 1 ? values[index] : mix(values[index], values[index + 1], place - index);
    }

    private static Vector3 Scatter(Vector3 direction, float degrees, Random random)
    {
        // The root spreads directions about evenly over the cone instead of crowding its middle: a
        // random 0.25 gives half the full angle.
        var away = MathF.Sqrt(random.NextSingle()) * degrees;
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, random.NextSingle() * MathF.Tau);
        var tilted = Quaternion.CreateFromAxisAngle(Vector3.UnitX, away * Turn.ToRadians);
        return Vector3.Transform(Vector3.UnitZ, Quaternion.Concatenate(Quaternion.Concatenate(tilted, turned), Turn.Look(direction, Vector3.UnitX)));
    }
}

/// <summary>What the video card gets for each particle.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct ParticleInstance(Vector4 PlaceSize, Vector4 Colour, Vector4 AngleWidth);
