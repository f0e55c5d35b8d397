namespace Bramblemane.Game;

/// <summary>Picks one of several numbers whenever a state is entered, so that idle animals don't all do the same.</summary>
public sealed class RandomIntParameter : StateBehaviour
{
    /// <summary>It sits on a machine of states, not on a single one.</summary>
    public bool UseAsStateMachine;

    [Required]
    public string ParameterName = "";

    public int[] IntValues = [];

    protected override void OnStateEnter(Animator animator) => Pick(animator, !UseAsStateMachine);

    protected override void OnMachineEnter(Animator animator) => Pick(animator, UseAsStateMachine);

    private void Pick(Animator animator, bool isMeant)
    {
        if (isMeant)
        {
            animator.SetInt(ParameterName, IntValues.Length == 0 ? 0 : IntValues[Chance.Source.Next(IntValues.Length)]);
        }
    }
}
