namespace Bramblemane.Game;

/// <summary>What is known of somebody of the story.</summary>
public sealed class ActorNode : FlowBaseNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();

    public Input<ActorProfile> Actor;

    /// <summary>No quest that is offered or under way needs this one.</summary>
    [Output]
    public bool IsAvailable => _quest2Manager.Required.IsActorAvailable(GetActor());

    [Output]
    public string FirstName => GetActor().FirstName;

    private ActorProfile GetActor() => Actor.Read() ?? throw NodeError("Actor is not specified.");
}
