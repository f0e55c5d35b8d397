namespace Bramblemane.Game;

/// <summary>The object that plays somebody of the story.</summary>
public sealed class SceneObjectActorNode : SceneObjectLookupNode
{
    private readonly Injected<ActorManager> _actorManager = new();

    public Input<ActorProfile> Actor;

    /// <summary>One that is switched off will do when there is no other.</summary>
    public Input<bool> UseFirstInactive;

    /// <summary>Left out, all loaded scenes count.</summary>
    public Input<SceneLinkAsset> InScene;

    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() =>
        Actor.Read() is { } actor ? _actorManager.Required.GetFromActor(actor, InScene.Read(), UseFirstInactive.Read()) : null;

    protected override NodeException Missing() =>
        Actor.Read() is { } actor ? NodeError("Did not find SceneObject. Actor:", actor.Name) : NodeError("No Actor defined.");

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "with actor:", Actor.Read()?.Name);
}
