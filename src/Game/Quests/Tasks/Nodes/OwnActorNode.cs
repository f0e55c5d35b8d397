namespace Bramblemane.Game;

/// <summary>The part that is played by the object on which the graph runs.</summary>
public sealed class OwnActorNode : FlowBaseNode
{
    [Output]
    public ActorProfile Actor => GetFlowState().Owner?.Get<ActorBehaviour>()?.Actor ?? throw NodeError("The graph does not run on an actor.");

    [Output]
    public LocalizationKey Name
    {
        get
        {
            var name = new LocalizationKey();
            name.SetCustom(Actor.FullName.Trim());
            return name;
        }
    }
}
