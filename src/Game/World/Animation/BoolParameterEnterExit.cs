namespace Bramblemane.Game;

/// <summary>Holds switches of an animator on for as long as it is in a state, or in a machine of states.</summary>
public sealed class BoolParameterEnterExit : StateBehaviour
{
    public string[] BoolParameters = [];

    /// <summary>It sits on a single state, not on a machine of them.</summary>
    public bool IsNotSubState;

    protected override void OnStateEnter(Animator animator) => Set(animator, IsNotSubState, value: true);

    protected override void OnStateExit(Animator animator) => Set(animator, IsNotSubState, value: false);

    protected override void OnMachineEnter(Animator animator) => Set(animator, !IsNotSubState, value: true);

    protected override void OnMachineExit(Animator animator) => Set(animator, !IsNotSubState, value: false);

    private void Set(Animator animator, bool isMeant, bool value)
    {
        foreach (var parameter in isMeant ? BoolParameters : [])
        {
            animator.SetBool(parameter, value);
        }
    }
}
