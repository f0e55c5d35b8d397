namespace Bramblemane.Game;

/// <summary>Lets an object play somebody: whoever looks for that person in the area finds this object.</summary>
public sealed class ActorBehaviour : Component
{
    private readonly Injected<ActorManager> _actorManager = new();

    [Required]
    public ActorProfile? Actor;

    protected override void OnEnable() => _actorManager.Get?.OnActorEnable(this);

    protected override void OnDisable() => _actorManager.Get?.OnActorDisable(this);

    protected override void OnDestroy() => _actorManager.Get?.OnActorDestroyed(this);
}
