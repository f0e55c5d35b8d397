using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where sounds are heard from: the place of the main camera.</summary>
internal static class SoundListener
{
    private static Vector3 _place;
    private static Vector3 _right = Vector3.UnitX;

    public static void Update()
    {
        if (Camera.Main is { } camera)
        {
            _place = camera.Transform.Position;
            _right = camera.Transform.Right;
        }
    }

    /// <summary>How loud an event from there is in either ear.</summary>
    public static (float Left, float Right) Hear(SoundEvent soundEvent, Vector3? position)
    {
        if (position is not { } place)
        {
            return (1, 1);
        }

        var way = place - _place;
        var distance = way.Length();
        if (distance >= soundEvent.Far)
        {
            return (0, 0);
        }

        // Half as loud at twice the distance, and gone at the far end.
        var beyond = Math.Max(0, distance - soundEvent.Near);
        var loudness = soundEvent.Near / (soundEvent.Near + beyond) * (1 - (beyond / (soundEvent.Far - soundEvent.Near)));
        var side = distance < 0.5f ? 0 : Vector3.Dot(way, _right) / distance * 0.75f;
        var (right, left) = MathF.SinCos((side + 1) * MathF.PI / 4);
        return (left * loudness * MathF.Sqrt(2), right * loudness * MathF.Sqrt(2));
    }
}
