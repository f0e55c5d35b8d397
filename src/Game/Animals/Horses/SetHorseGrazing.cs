namespace Bramblemane.Game;

/// <summary>Lets a horse model that is only scenery eat grass for good.</summary>
public sealed class SetHorseGrazing : Component
{
    private const int Graze = 1;

    [Sibling]
    private Animator _animator = null!;

    protected override void OnStart()
    {
        _animator.SetInt("LoopingActionIndex", Graze);
        _animator.SetBool("PerformLoopingAction", true);
    }
}
