namespace Bramblemane.Game;

/// <summary>Something a small animal does for a pastime, and how often beside its others.</summary>
public sealed class AnimationData
{
    private const int WeightSteps = 1000;

    /// <summary>The value of its animator's parameter "animation".</summary>
    public int Animation;

    public float Weight = 1;

    public ParticleSystem[] Particles = [];

    /// <summary>Null when there are none to choose from.</summary>
    public static AnimationData? Pick(IReadOnlyList<AnimationData> choices) =>
        choices.Count == 0 ? null : Weighter.Weigh(choices, choice => (int)(choice.Weight * WeightSteps));

    public void PlayParticles() => Array.ForEach(Particles, particles => particles.Play());

    public void StopParticles() => Array.ForEach(Particles, particles => particles.OrNone()?.Stop());
}
