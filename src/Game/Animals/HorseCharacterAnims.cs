/*
 * Supplies the shared action animations with a horse's speed and animator, both looked up on
 * waking; without a mover the speed is 0, and a missing animator is tolerated.
 */
namespace Bramblemane.Game;

/// <summary>Makes a horse go and act.</summary>
public sealed class HorseCharacterAnims : ActionAnims
{
    private HorseMover? _mover;
    private Animator? _animator;

    protected override Animator? Animator => _animator;

    protected override float SpeedBy01 => _mover?.SpeedBy01 ?? 0;

    protected override void OnWake()
    {
        _mover = Get<HorseMover>();
        _animator = Get<HorseData>()?.Animator;
    }

    protected override void OnStart()
    {
        if (_animator is not null)
        {
            _animator.SkipsUnseen = true;
        }
    }
}
