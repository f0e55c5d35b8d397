namespace Bramblemane.Game;

/// <summary>Events of a friendship with somebody of the villages; without an actor they answer to everybody.</summary>
public abstract class ActorEventNode<T> : FlowBaseEventManagerNode<T>
{
    public ActorProfile? RequiredActor;
    public RunnerOutput OnEvent;

    protected void ExecuteFor(ActorProfile actor)
    {
        if (RequiredActor is null || RequiredActor == actor)
        {
            ExecutePort(OnEvent);
        }
    }
}
