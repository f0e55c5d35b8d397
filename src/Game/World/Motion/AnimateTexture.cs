namespace Bramblemane.Game;

/// <summary>Shows the pieces of a picture one after the other, row by row: ripples, flames, a flag in the wind.</summary>
public sealed class AnimateTexture : Component
{
    /// <summary>What rounding leaves of a time that is over must not cost another step.</summary>
    private const float Rounding = 1e-5f;

    private int _index;
    private float _timeLeft;

    [Authored]
    private int _columns = 2;

    [Authored]
    private int _rows = 2;

    [Authored]
    private float _framesPerSecond = 10;

    protected override void OnStep()
    {
        _timeLeft -= Clock.Delta;
        if (_timeLeft > Rounding)
        {
            return;
        }

        _timeLeft = 1 / _framesPerSecond;
        _index = (_index + 1) % (_columns * _rows);
        Get<Renderer>()?.OwnMaterial()?.SetColour(
            "part", new Rgba((float)(_index % _columns) / _columns, (float)(_index / _columns) / _rows, 1f / _columns, 1f / _rows));
    }
}
