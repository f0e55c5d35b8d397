namespace Bramblemane.Game;

/// <summary>One of the player's horses as somebody who can speak in a dialogue.</summary>
public sealed class HorseActorNode : AnimalIdNode
{
    private readonly Injected<ActorManager> _actorManager = new();

    [Output]
    public HorseIdActorProfile Actor => _actorManager.Required.GetCreateActorProfile(GetHorseId());
}
