namespace Bramblemane.Game;

/// <summary>Makes a horse's body go and act, and lets it rest while nobody sees it.</summary>
public abstract class HorseCharacterAnimsBase : ActionAnims
{
    private Animator? _animator;

    protected override Animator? Animator => _animator;

    protected abstract float HorseSpeedBy01 { get; }

    protected abstract Animator? GetAnimator();

    protected override void OnWake() => _animator = GetAnimator();

    protected override void OnStart() => _animator?.SkipsUnseen = true;

    protected override void OnLateStep() => ShowSpeed(HorseSpeedBy01);
}
