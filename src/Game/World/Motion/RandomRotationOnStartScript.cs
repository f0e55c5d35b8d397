namespace Bramblemane.Game;

/// <summary>Turns its object by chance once, so that equal things side by side don't look alike.</summary>
public sealed class RandomRotationOnStartScript : Component
{
    /// <summary>How many whole turns there are to choose from; nothing turns with 0.</summary>
    [Authored]
    private int _degreeSteps;

    [Authored]
    private int _degreeMax = 360;

    [Authored]
    private bool _rotateX;

    [Authored]
    private bool _rotateY;

    [Authored]
    private bool _rotateZ;

    protected override void OnStart()
    {
        TurnAbout(_rotateX, Vector3.UnitX);
        TurnAbout(_rotateY, Vector3.UnitY);
        TurnAbout(_rotateZ, Vector3.UnitZ);
    }

    private void TurnAbout(bool isMeant, Vector3 axis)
    {
        if (isMeant)
        {
            var degrees = MathF.Min(Chance.Source.NextSingle() * _degreeSteps * 360, _degreeMax);
            Transform.LocalRotation *= Turn.FromDegrees(axis * degrees);
        }
    }
}
