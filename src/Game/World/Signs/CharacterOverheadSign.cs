/*
 * Feeds the sign logic of OverheadSignController with the actor of an ActorBehaviour, read once on
 * waking. Without an actor HasSign stays false, so ValidateSignState in the base returns before
 * either FindState can use the missing _actor.
 */
namespace Bramblemane.Game;

/// <summary>Tells above a person what that person has for the player.</summary>
public sealed class CharacterOverheadSign : OverheadSignController
{
    private ActorProfile? _actor;

    protected override bool HasSign => _actor is not null;

    protected override NPCInteractionType FindState() => NPCFriendsManager.GetNPCInteractionType(_actor!);

    protected override NPCInteractionType FindState(Quest2Asset quest) => Quest2Manager.GetQuestNpcInteractionType(quest, _actor!);

    protected override void OnWake()
    {
        base.OnWake();
        _actor = Get<ActorBehaviour>()?.Actor;
        if (_actor is null)
        {
            Log.OE(this, "CharacterOverheadsign on", SceneObject.Name, "doesnt have an actorbehaviour.");
        }
    }
}
