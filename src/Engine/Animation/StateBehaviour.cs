namespace Bramblemane.Engine;

/// <summary>
/// Something that happens when an animator enters or leaves the state, or the machine of states, that carries it.
/// Every animator has behaviours of its own.
/// </summary>
public abstract class StateBehaviour
{
    /// <summary>Runs once for each animator, before the first state is entered.</summary>
    protected internal virtual void OnWake(Animator animator)
    {
    }

    protected internal virtual void OnStateEnter(Animator animator)
    {
    }

    protected internal virtual void OnStateExit(Animator animator)
    {
    }

    protected internal virtual void OnMachineEnter(Animator animator)
    {
    }

    /// <summary>Not for changes between the machine's own states.</summary>
    protected internal virtual void OnMachineExit(Animator animator)
    {
    }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}
