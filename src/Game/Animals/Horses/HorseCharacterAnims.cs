namespace Bramblemane.Game;

/// <summary>Animates a horse of the world by what its mover does.</summary>
public sealed class HorseCharacterAnims : HorseCharacterAnimsBase
{
    private HorseCharacterMover? _mover;

    protected override float HorseSpeedBy01 => _mover?.SpeedBy01 ?? 0;

    protected override Animator? GetAnimator() => Get<HorseData>()?.Animator;

    protected override void OnWake()
    {
        _mover = Get<HorseCharacterMover>();
        base.OnWake();
    }
}
