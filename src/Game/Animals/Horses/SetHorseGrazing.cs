namespace Bramblemane.Game;

/// <summary>Lets a horse model that is only scenery eat grass for good.</summary>
public sealed class SetHorseGrazing : Component
{
    private const int Graze = 1;

    protected override void OnStart()
    {
        var animator = Get<Animator>()!;
        animator.SetInt("LoopingActionIndex", Graze);
        animator.SetBool("PerformLoopingAction", true);
    }
}
