namespace Bramblemane.Game;

/// <summary>Lets a find spin and bob where it lies, each in a rhythm of its own.</summary>
public sealed class SpinBob : Component
{
    private Vector3 _positionOffset;
    private Quaternion _rotationOffset;
    private Vector3 _randomPhase;

    /// <summary>Degrees a second about each axis.</summary>
    [Authored]
    private Vector3 _angularVelocity;

    /// <summary>Radians a second along each axis.</summary>
    [Authored]
    private Vector3 _oscillationFrequency;

    [Authored]
    private Vector3 _oscillationAmplitude;

    /// <summary>Without this it keeps a turn by chance.</summary>
    [Authored]
    private bool _doRotation = true;

    [Authored]
    private bool _doPosition = true;

    protected override void OnStart()
    {
        (_positionOffset, _rotationOffset) = (Transform.LocalPosition, Transform.LocalRotation);
        Transform.LocalRotation = Turn.FromDegrees(ByChance(_angularVelocity, 360));
        _randomPhase = ByChance(_oscillationAmplitude, MathF.Tau);
    }

    protected override void OnStep()
    {
        var time = (float)Clock.Time;
        if (_doPosition)
        {
            Transform.LocalPosition = _positionOffset + (_oscillationAmplitude * Vector3.Sin((_oscillationFrequency * time) + _randomPhase));
        }

        if (_doRotation)
        {
            Transform.LocalRotation = _rotationOffset * Turn.FromDegrees(_angularVelocity * time);
        }
    }

    private static Vector3 ByChance(Vector3 wanted, float most) => new(
        wanted.X == 0 ? 0 : Chance.Source.NextSingle() * most,
        wanted.Y == 0 ? 0 : Chance.Source.NextSingle() * most,
        wanted.Z == 0 ? 0 : Chance.Source.NextSingle() * most);
}
