/*
 * Lists the actors that can be befriended, with a single button for strangers and full controls
 * for friends. Points and gifts go through public methods that first see to it that quest rewards
 * or wishes are set, then act on them. Levels and wishes are the manager's work, while the friend
 * list and the hidden flag are changed on the player's data.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Makes friends of people and moves those friendships along.</summary>
public sealed class NpcFriendshipPage : Page
{
    [Inject]
    private NPCFriendsManager _npcFriendsManager = null!;

    public override string Title => "NpcFriendship";

    private NPCFriendsManager Manager => _npcFriendsManager;

    public void AddFriendshipPoints(ActorProfile actor, int points)
    {
        // Missing rewards are set before the points, because adding points can lead straight to
        // the claim below.
        if (!User.NPCFriends.HasQuestRewardSet(actor))
        {
            Manager.SetQuestRewards(actor);
        }

        // A true result is claimed at once, so the quest does not wait for the player to collect
        // it.
        if (Manager.AddFriendshipPoints(actor, points, ignoreBoost: true))
        {
            Manager.ClaimQuest(actor);
        }
    }

    public void GiveQuestGifts(ActorProfile actor)
    {
        // Tried first, so that the wishes read below can exist; if there are none, the loop gives
        // nothing.
        Manager.TrySetQuestResources(actor);
        foreach (var (item, count) in User.NPCFriends.QuestRecources(actor)?.ToArray() ?? [])
        {
            User.Items.AddItem(item, count);
        }
    }

    protected override void Setup()
    {
        // Present friends come first and Union drops their second mention. Actors without a
        // FriendLevel are left out, which ShowFriend relies on when it reads the highest level.
        foreach (var actor in User.NPCFriends.GetFriends().Union(Assets.AllOf<ActorProfile>()).Where(actor => actor.FriendLevel is not null))
        {
            if (User.NPCFriends.IsFriend(actor))
            {
                ShowFriend(actor);
            }
            else
            {
                Rows.Add(actor.Name).Button("Become friends", () => User.NPCFriends.Add(actor));
            }
        }
    }

    private void ShowFriend(ActorProfile actor)
    {
        var friends = User.NPCFriends;
        var (level, most) = (Manager.GetFriendshipLevel(actor), actor.FriendLevel!.MaxLevelIndex);
        Rows.AddHeading(actor.Name);
        // The level is the one read when the row was built; at 5 of 5 the button for another is
        // disabled.
        Rows.Add($"Level: {level} / {most}")
            .Button("Add level", () => Manager.SetFriendshipLevel(actor, level + 1), level < most)
            .Button("Set wishes", () => Manager.TrySetQuestResources(actor))
            .Button("Get the gifts", () => GiveQuestGifts(actor))
            .Toggle("Hidden", friends.IsFriendshipHidden(actor), isOn => friends.SetHiddenFriendship(actor, isOn));
        Rows.Add($"Points : {friends.GetFriendshipPoints(actor)} / {Manager.GetPointsToNextLevel(actor)}")
            .Amounts(points => AddFriendshipPoints(actor, points), 1, 5, 10, -1, -5, -10);
    }
}
