namespace Bramblemane.Game;

/// <summary>On a container: it shakes now and then while the player is near, which is how one tells it from any other bush.</summary>
public sealed class ContainerRustle : Component
{
    private const float ShakeSeconds = 0.7f;

    [Authored]
    private FloatRange _pause = new(1.5f, 3.5f);

    /// <summary>Further away it keeps still.</summary>
    [Authored]
    private float _within = 35;

    [Authored]
    private float _degrees = 7;

    /// <summary>Appears with every shake, and ends by itself.</summary>
    [Authored]
    private Template? _effect = null;

    protected override void OnEnable() => StartRoutine(CoRustle());

    private IEnumerator<Wait?> CoRustle()
    {
        while (true)
        {
            yield return Wait.Seconds(_pause.Pick(Chance.Source));
            if (GameLevel.Instance?.Player is { } player && Vector3.Distance(player.Transform.Position, Transform.Position) < _within)
            {
                _effect?.Instantiate(Transform.Position, Quaternion.Identity);
                yield return Transform.ShakeTurn(ShakeSeconds, new Vector3(_degrees, 0, _degrees), vibrato: 14);
            }
        }
    }
}
