using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Lets the virtual camera on the same object tremble as if a hand held it. With an amplitude of 0 it is still.</summary>
public sealed class CameraNoise : Component
{
    private const float Metres = 0.06f;
    private const float Degrees = 0.9f;

    private float _time;

    [Authored]
    public float Amplitude { get; set; }

    [Authored]
    public float Frequency { get; set; } = 1;

    internal CameraState Shake(CameraState state)
    {
        _time += Clock.Delta * Frequency;
        if (Amplitude == 0)
        {
            return state;
        }

        var move = new Vector3(Wander(1), Wander(2), Wander(3)) * (Metres * Amplitude);
        var turn = Turn.FromDegrees(new Vector3(Wander(4), Wander(5), Wander(6) * 0.6f) * (Degrees * Amplitude));
        return state with
        {
            Position = state.Position + Vector3.Transform(move, state.Rotation),
            Rotation = Quaternion.Concatenate(turn, state.Rotation),
        };
    }

    private float Wander(int way) => (Noise.Layered(_time * 2, way * 13.7f, 2) - 0.5f) * 2;
}
