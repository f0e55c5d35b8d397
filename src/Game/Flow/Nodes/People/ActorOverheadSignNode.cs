/*
 * Finds the actor's body through the ActorManager and passes the request on to the sign component
 * there; each missing link on the way throws its own error.
 */
namespace Bramblemane.Game;

/// <summary>Hides the sign over somebody's head, or allows it again.</summary>
public sealed class ActorOverheadSignNode : FlowRunnerNode
{
    private readonly Injected<ActorManager> _actorManager = new();

    public Input<ActorProfile> Actor;

    [RunnerInput]
    public void ShowSign() => GetSign().ShowSign();

    [RunnerInput]
    public void HideSign() => GetSign().HideSign();

    private CharacterOverheadSign GetSign()
    {
        var actor = Actor.Read() ?? throw NodeError("Actor is not specified.");
        // Inactive bodies are left out of the search, so an actor with only such a body ends in
        // this error.
        var body = _actorManager.Required.GetFromActor(actor, searchInactive: false) ?? throw NodeError("Actor is not in actorManager.");
        return body.Get<CharacterOverheadSign>() ?? throw NodeError("Actor does not have a CharacterOverheadSign");
    }
}
