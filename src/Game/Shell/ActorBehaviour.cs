namespace Bramblemane.Game;

/// <summary>Makes an object the one that plays an actor: searches for that actor in the area find it.</summary>
public sealed class ActorBehaviour : Component
{
    private readonly Injected<ActorManager> _actorManager = new();

    [Required]
    public ActorProfile? Actor;

    protected override void OnEnable() => _actorManager.Get?.OnActorEnable(this);

    protected override void OnDisable() => _actorManager.Get?.OnActorDisable(this);

    protected override void OnDestroy() => _actorManager.Get?.OnActorDestroyed(this);
}
