namespace Bramblemane.Game;

/// <summary>Sets numbers of an animator back to 0 when it leaves a state, or a machine of states.</summary>
public sealed class IntParameterReset : StateBehaviour
{
    public string[] IntParameters = [];

    /// <summary>It sits on a single state, not on a machine of them.</summary>
    public bool IsNotSubState;

    protected override void OnStateExit(Animator animator) => Reset(animator, IsNotSubState);

    protected override void OnMachineExit(Animator animator) => Reset(animator, !IsNotSubState);

    private void Reset(Animator animator, bool isMeant)
    {
        foreach (var parameter in isMeant ? IntParameters : [])
        {
            animator.SetInt(parameter, 0);
        }
    }
}
