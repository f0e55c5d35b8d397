/*
 * Play fills a pool of inactive pictures as far as needed and starts a routine that launches them
 * one after another. Launch gives each its own tween sequence towards the target, and Land hides
 * it again for the next burst. The set of flying pictures links the two sides: the routine, and
 * with it any block of the input, lasts until that set is empty.
 */
namespace Bramblemane.Game;

/// <summary>Lets a burst of small pictures, such as coins, fly to where they are counted.</summary>
[OnRectangle]
public sealed class UIParticleAnimation : Component
{
    [Required]
    [Authored]
    private Transform _toTransform = null!;

    /// <summary>They start here and lie on it.</summary>
    [Required]
    [Authored]
    private Transform _particlesContainer = null!;

    [Required]
    [Authored]
    private Template _particleTemplate = null!;

    [Authored]
    private int _maxAmountParticles = 10;

    [Authored]
    private float _duration = 0.7f;

    /// <summary>Heard as each one lands.</summary>
    [Authored]
    private SoundEvent? _particleCollideHandle;

    /// <summary>
    /// Grows to the largest burst so far and is reused from index 0; landed pictures stay in it,
    /// inactive.
    /// </summary>
    private readonly List<Image> _particles = [];
    /// <summary>
    /// Shared by all bursts, so a routine also waits for pictures that another burst launched.
    /// </summary>
    private readonly HashSet<Image> _flying = [];
    private Sprite? _sprite;

    /// <summary>Takes every press while anything flies.</summary>
    [Authored]
    public bool BlockInputWhileAnimating { get; set; }

    /// <summary>
    /// Starts where the container lies now, which an earlier call of the other overload may have
    /// moved.
    /// </summary>
    public void Play() => Play(_particlesContainer.Position, _maxAmountParticles);

    public void Play(Vector3 startPos, int numParticles)
    {
        _particlesContainer.Position = startPos;
        // With a limit of 10, a call for 25 launches 10, and a later call for 4 reuses the first
        // four. Zero or less launches none, though the container has moved by then.
        var count = Math.Min(numParticles, _maxAmountParticles);
        while (_particles.Count < count)
        {
            var made = _particleTemplate.Instantiate(_particlesContainer).Require<Image>();
            made.SceneObject.ActiveSelf = false;
            _particles.Add(made);
        }

        if (count > 0)
        {
            StartRoutine(CoPlay(count));
        }
    }

    /// <summary>From the next burst on.</summary>
    public void SetParticleSprite(Sprite sprite) => _sprite = sprite;

    protected override void OnDisable() => StopRoutines();

    private IEnumerator<Wait?> CoPlay(int count)
    {
        // However the burst ends, the player gets the input back.
        using var blocked = BlockInputWhileAnimating ? InputCover.Take(this) : null;
        // The scatter depends on the target's place: with X at 1200 a picture starts up to 600
        // away from the container on either axis.
        var spread = _toTransform.Position.X / 2;
        for (var index = 0; index < count; index++)
        {
            // Ten pictures thus set off over about 0.1 to 0.6 s instead of all at once.
            yield return Wait.Seconds(RandomBetween(0.01f, 0.06f));
            Launch(_particles[index], spread);
        }

        // Ending right after the last launch would give the input back while pictures are still in
        // the air.
        yield return Wait.While(() => _flying.Count > 0);
    }

    private void Launch(Image particle, float spread)
    {
        // A new burst may take a picture that is still flying; its old sequence must not go on
        // pulling at it, nor land it in the middle of the new flight.
        Tweens.StopAll(particle.SceneObject);
        _flying.Add(particle);
        particle.Sprite = _sprite ?? particle.Sprite;
        particle.Color = Rgba.White with { A = 0 };
        particle.Transform.Position = _particlesContainer.Position
            + new Vector3(RandomBetween(-spread, spread), RandomBetween(-spread, spread), 0);
        particle.Transform.LocalScale = new Vector3(0.5f);
        particle.SceneObject.ActiveSelf = true;
        // Before easing, with a duration of 0.7: the picture grows and appears until 0.2, shrinks
        // from 0.35 to 0.7, and fades from 0.35 to 0.85. That last fade has a fixed length and so
        // reaches beyond the flight.
        new TweenSequence(particle.SceneObject)
            .Insert(0, particle.Transform.TweenPosition(_toTransform.Position, _duration))
            .Insert(0, particle.Transform.TweenLocalRotation(Turn.FromDegrees(new Vector3(0, 0, Chance.Source.Next(-30, 30))), _duration))
            .Insert(0, Fade(particle, 1, 0.2f))
            .Insert(_duration * 0.5f, Fade(particle, 0.3f, 0.5f))
            .Insert(0, particle.Transform.TweenScale(2, 0.2f))
            .Insert(_duration * 0.5f, particle.Transform.TweenScale(0.3f, _duration * 0.5f))
            .Eased(Ease.InBack)
            .OnComplete(() => Land(particle));
    }

    private void Land(Image particle)
    {
        _flying.Remove(particle);
        particle.SceneObject.ActiveSelf = false;
        if (_particleCollideHandle is { } sound)
        {
            Sounds.PlayOnce(sound.Path);
        }
    }

    private static float RandomBetween(float least, float most) => float.Lerp(least, most, Chance.Source.NextSingle());

    private static Tween Fade(Image particle, float alpha, float seconds) =>
        Tweens.Move(particle.SceneObject, () => particle.Color.A, value => particle.Color = particle.Color with { A = value }, alpha, seconds);
}
