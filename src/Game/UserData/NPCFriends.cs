/*
 * Stores friendships with actors: points, wished items, a recipe reward and whether the friendship
 * is hidden. The view mends stored wishes when it is constructed and then answers queries by
 * finding the friend whose id equals the actor's. The controller inherits those lookups, edits the
 * found entry in place and calls SetChanged on the monitor. Some edits also raise an NPCFriendship
 * event for other code. Add has to come before the other edits, because they do nothing without an
 * entry.
 */
namespace Bramblemane.Game;

/// <summary>The people the player is friends with, in the order in which they became friends.</summary>
public sealed class NPCFriendsModel
{
    public List<NPCFriendData> friends = [];
}

public sealed class NPCFriendData
{
    public string id = "";

    /// <summary>The recipe that the wish under way will bring; empty without one.</summary>
    public string recipeRewardId = "";

    /// <summary>
    /// Starts at 0 and is held by AddFriendshipPoints between 0 and the points of the actor's
    /// highest level.
    /// </summary>
    public int friendshipPoints;

    /// <summary>What the friend wishes for, by item.</summary>
    public QuestResourcesDictionary questResources = [];

    public bool hideFriendship;
}

public class NPCFriendsView
{
    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private AssetDBManager _assetManager = null!;

    protected NPCFriendsView(NPCFriendsModel model)
    {
        this.Inject();
        Model = model;
        foreach (var wishes in model.friends.Select(friend => friend.questResources))
        {
            // ToArray finishes the search before the loop edits the dictionary it reads from.
            // Wishes for unknown items shrink into a single placeholder with count 1: two unknown
            // ids with counts 3 and 5 become one entry, while known wishes keep their counts.
            // QuestRecources depends on this, since it uses each looked-up asset as a key and a
            // null key would throw.
            foreach (var gone in wishes.Keys.Where(id => _assetManager.GetById(id) is null).ToArray())
            {
                wishes.Remove(gone);
                wishes[_assetManager.NothingObjectId()] = 1;
            }
        }
    }

    protected NPCFriendsModel Model { get; }

    /// <summary>
    /// Keeps the stored order but leaves out ids for which no actor is found, so the result can be
    /// shorter than the list.
    /// </summary>
    public ActorProfile[] GetFriends() => [.. Model.friends.Select(friend => _databaseManager.Actors.GetById(friend.id)).OfType<ActorProfile>()];

    public bool IsFriend(ActorProfile actor) => GetFriendBy(actor) is not null;

    /// <summary>-1 for somebody who is no friend.</summary>
    public int GetFriendshipPoints(ActorProfile actor) => GetFriendBy(actor)?.friendshipPoints ?? -1;

    /// <summary>
    /// False both for somebody who is no friend and for a friend without wishes.
    /// </summary>
    public bool HasQuestRecourcesSet(ActorProfile actor) => GetFriendBy(actor) is { questResources.Count: > 0 };

    /// <summary>Null for somebody who is no friend.</summary>
    public IReadOnlyDictionary<AssetDBEntryAsset, int>? QuestRecources(ActorProfile actor) =>
        GetFriendBy(actor)?.questResources.ToDictionary(wish => _assetManager.GetById(wish.Key)!, wish => wish.Value);

    public AssetDBEntryAsset? GetRecipeReward(ActorProfile actor) => _assetManager.GetById(GetFriendBy(actor)?.recipeRewardId ?? "");

    public bool HasQuestRewardSet(ActorProfile actor) => GetFriendBy(actor) is { recipeRewardId.Length: > 0 };

    /// <summary>
    /// Somebody who is no friend counts as hidden too, because null does not match the inner
    /// pattern. Only a friend with hideFriendship false gives false.
    /// </summary>
    public bool IsFriendshipHidden(ActorProfile actor) => GetFriendBy(actor) is not { hideFriendship: false };

    protected NPCFriendData? GetFriendBy(ActorProfile actor) => Model.friends.Find(friend => friend.id == actor.Id);
}

/// <summary>Makes and keeps friendships with people. For somebody who is no friend, nothing happens.</summary>
public sealed class NPCFriendsController(NPCFriendsModel model, DataMonitor monitor) : NPCFriendsView(model)
{
    /// <summary>False when they are friends already.</summary>
    public bool Add(ActorProfile actor)
    {
        if (IsFriend(actor))
        {
            return false;
        }

        // The entry is stored before the event, so listeners already find the friend. Appending
        // keeps the order of the list, and the check above keeps each actor in it once.
        Model.friends.Add(new NPCFriendData { id = actor.Id });
        monitor.SetChanged();
        EventManager<NPCFriendship.ChangedFriendship>.Invoke(new(NPCFriendship.ChangedFriendship.ChangedType.Added, actor));
        AnalyticsHelper.Event(AnalyticsConstants.Events.NPC.Befriended, (AnalyticsConstants.Keys.Name, actor.FullName));
        return true;
    }

    public bool Remove(ActorProfile actor)
    {
        if (GetFriendBy(actor) is not { } friend)
        {
            return false;
        }

        Model.friends.Remove(friend);
        monitor.SetChanged();
        EventManager<NPCFriendship.ChangedFriendship>.Invoke(new(NPCFriendship.ChangedFriendship.ChangedType.Removed, actor));
        return true;
    }

    /// <summary>True when a new level was reached.</summary>
    public bool AddFriendshipPoints(ActorProfile actor, int points)
    {
        // An actor without FriendLevel gains no points, even as a friend.
        if (GetFriendBy(actor) is not { } friend || actor.FriendLevel is not { } levels)
        {
            return false;
        }

        // Read before the points change, to compare with the level afterwards.
        var before = levels.GetLevelIndexByPoints(friend.friendshipPoints);
        // Negative points are allowed and stop at 0. With 90 points, a limit of 100 and 30 added,
        // 100 is stored and the other 20 are lost.
        friend.friendshipPoints = Math.Clamp(friend.friendshipPoints + points, 0, levels.GetPointsToLevel(levels.MaxLevel));
        monitor.SetChanged();
        var reached = levels.GetLevelIndexByPoints(friend.friendshipPoints);
        // The new points stay stored here as well; false only means that the level stayed the same
        // or fell. A jump over several levels raises one event, with the last level reached.
        if (reached <= before)
        {
            return false;
        }

        EventManager<NPCFriendship.NewFriendLevel>.Invoke(new(actor, reached));
        return true;
    }

    public void SetQuestResources(ActorProfile actor, IReadOnlyDictionary<AssetDBEntryAsset, int> wishes)
    {
        if (GetFriendBy(actor) is not { } friend)
        {
            return;
        }

        // Starts from an empty dictionary, so the new wishes replace the former ones instead of
        // joining them.
        friend.questResources = [];
        foreach (var (item, count) in wishes)
        {
            friend.questResources.Add(item.Id, count);
        }

        EventManager<NPCFriendship.ActorQuestResourcesUpdated>.Invoke(new(actor, friend.questResources));
        monitor.SetChanged();
    }

    public void SetRecipeReward(ActorProfile actor, AssetDBEntryAsset recipeReward) => Change(actor, friend => friend.recipeRewardId = recipeReward.Id);

    /// <summary>
    /// Raises no event, unlike SetQuestResources, so a display of the wishes has to be refreshed by
    /// other means.
    /// </summary>
    public void RemoveQuestResources(ActorProfile actor) => Change(actor, friend => friend.questResources.Clear());

    public void RemoveQuestRewards(ActorProfile actor) => Change(actor, friend => friend.recipeRewardId = "");

    public void SetHiddenFriendship(ActorProfile actor, bool value)
    {
        // The event depends on the friend being found, not on the value being different: setting
        // the same value again still raises it.
        if (Change(actor, friend => friend.hideFriendship = value))
        {
            EventManager<NPCFriendship.FriendshipHiddenUpdate>.Invoke(new(actor, value));
        }
    }

    /// <summary>
    /// Shared path of the simple edits: find the friend, apply the change, then mark the data as
    /// changed. True means that a friend was found, even if the change left the same value.
    /// </summary>
    private bool Change(ActorProfile actor, Action<NPCFriendData> change)
    {
        if (GetFriendBy(actor) is not { } friend)
        {
            return false;
        }

        change(friend);
        monitor.SetChanged();
        return true;
    }
}
