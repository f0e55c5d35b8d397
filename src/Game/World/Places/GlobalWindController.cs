namespace Bramblemane.Game;

/// <summary>Says where the wind blows and how hard, for everything that sways.</summary>
public sealed class GlobalWindController : Component
{
    /// <summary>Degrees, clockwise from north, to where it blows.</summary>
    [Authored]
    private float _globalWindDirection;

    [Authored]
    private float _globalWindAmountMultiplier = 1;

    [Authored]
    private float _globalWindSpeedMultiplier = 1;

    /// <summary>Changes direction and strength over so many seconds, the speed at once.</summary>
    public void UpdateWindController(float newWindDirection, float windAmountMultiplier, float windSpeedMultiplier, float directionTimer) =>
        StartRoutine(CoBlend(newWindDirection, windAmountMultiplier, windSpeedMultiplier, directionTimer));

    protected override void OnStart()
    {
        Show();
        GlobalShaderValues.Set("GlobalWindSpeed", _globalWindSpeedMultiplier);
    }

    private void Show()
    {
        GlobalShaderValues.Set("GlobalWindDirection", _globalWindDirection);
        GlobalShaderValues.Set("GlobalWindAmount", _globalWindAmountMultiplier);
    }

    private IEnumerator<Wait?> CoBlend(float newDirection, float newAmount, float newSpeed, float seconds)
    {
        var (direction, amount) = (_globalWindDirection, _globalWindAmountMultiplier);
        GlobalShaderValues.Set("GlobalWindSpeed", newSpeed);
        for (var elapsed = 0f; elapsed < seconds;)
        {
            elapsed += Clock.Delta;
            var share = Math.Clamp(elapsed / seconds, 0, 1);
            _globalWindDirection = float.Lerp(direction, newDirection, share);
            _globalWindAmountMultiplier = float.Lerp(amount, newAmount, share);
            Show();
            yield return null;
        }
    }
}
