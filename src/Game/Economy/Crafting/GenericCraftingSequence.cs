namespace Bramblemane.Game;

/// <summary>Dust flies for a while, and then the thing is there.</summary>
public sealed class GenericCraftingSequence : CraftingSequence
{
    [Authored]
    private float _totalAnimationTime = 3;

    /// <summary>How far the particles are moved from where they stand.</summary>
    [Authored]
    private Vector3 _positionOverride = new(0, 2, 0);

    [Authored]
    private List<ParticleSystem> _cookingParticles = [];

    protected override void OnInitialize()
    {
        _cookingParticles.ForEach(particles => particles.Transform.Position += _positionOverride);
        StartRoutine(CoWork());
    }

    private IEnumerator<Wait?> CoWork()
    {
        yield return Wait.Seconds(_totalAnimationTime);
        TriggerOnComplete();
    }
}
