namespace Bramblemane.Game;

/// <summary>A friend's companion.</summary>
public sealed class CompanionNetworkHusk : NetworkHusk
{
    private static readonly int IdAnimation = Animator.Hash("animation");

    [Sibling]
    public CompanionData CompanionData { get; private set; } = null!;

    public override void OnChangedAnimationEvent(AnimationType type, int index)
    {
        if (type is AnimationType.OneShot or AnimationType.Looping)
        {
            CompanionData.Animator?.SetInt(IdAnimation, index);
        }
    }
}
