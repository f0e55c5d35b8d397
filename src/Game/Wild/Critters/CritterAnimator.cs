namespace Bramblemane.Game;

/// <summary>The animators of all small animals are steered by one whole number.</summary>
public static class CritterAnimator
{
    private static readonly int Parameter = Animator.Hash("animation");

    public static int GetAnimation(this Animator animator) => animator.GetInt(Parameter);

    public static void SetAnimation(this Animator animator, int animation) => animator.SetInt(Parameter, animation);
}
