namespace Bramblemane.Game;

/// <summary>Gives the player all that a friend is wishing for, so that a first gift can be tried out.</summary>
public sealed class GiveCurrentQuestGiftsNode : FlowRunnerNode
{
    public Input<ActorProfile> Actor;

    [RunnerInput]
    public void OnRun()
    {
        foreach (var (item, count) in User.NPCFriends.QuestRecources(Actor.Read() ?? throw NodeError("Actor is undefined."))?.ToArray() ?? [])
        {
            User.Items.AddItem(item, count);
        }
    }
}
