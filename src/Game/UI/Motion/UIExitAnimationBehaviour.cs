namespace Bramblemane.Game;

/// <summary>Marks the state in which an animation of the interface is over.</summary>
public sealed class UIExitAnimationBehaviour : StateBehaviour
{
    public Action? CompleteCallback { get; set; }

    protected override void OnStateEnter(Animator animator) => CompleteCallback?.Invoke();
}
