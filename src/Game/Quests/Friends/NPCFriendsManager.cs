namespace Bramblemane.Game;

/// <summary>The rules of friendships with people: what a friend wishes for, what a granted wish pays, and the recipe that each level brings.</summary>
public sealed class NPCFriendsManager : Component, IInjectable
{
    /// <summary>Only items below it are wished for.</summary>
    [Authored]
    [Required]
    private Tag _ingredientTag = null!;

    [Authored]
    [Required]
    private Tag _notNpcGivableTag = null!;

    /// <summary>For items that name no track of their own.</summary>
    [Authored]
    [Required]
    private Harmony _defaultHarmony = null!;

    [Authored]
    private int _defaultAvailableAtHarmonyLevel;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private User User => _userManager.LocalUser;

    private NPCFriendsController Friends => User.NPCFriends;

    public void OnBindComplete()
    {
        this.Listen<NPCFriendship.NewFriendLevel>(reached => ValidateQuestResources(reached.Actor));
        foreach (var friend in User is { IsLoaded: true } ? Friends.GetFriends() : [])
        {
            ValidateQuestResources(friend);
        }
    }

    /// <summary>
    /// True when a new level was reached; the recipes of the levels passed are the player's from that moment. No boost applies to people.
    /// </summary>
    public bool AddFriendshipPoints(ActorProfile actor, int points, bool ignoreBoost = false)
    {
        if (actor.FriendLevel is not { } table)
        {
            return false;
        }

        var before = GetFriendshipLevel(actor);
        if (!Friends.AddFriendshipPoints(actor, points))
        {
            return false;
        }

        Friends.RemoveQuestRewards(actor);
        foreach (var recipe in table.Levels[before..GetFriendshipLevel(actor)].Select(level => level.RecipeReward).OfType<AssetDBEntryAsset>())
        {
            GiveRecipe(recipe);
        }

        return true;
    }

    /// <summary>The first level for somebody who is no friend.</summary>
    public NPCFriendLevelAsset.Level GetFriendshipCurrentLevel(ActorProfile actor) => TableOf(actor).GetLevelByPoints(Friends.GetFriendshipPoints(actor))!;

    public int GetFriendshipLevel(ActorProfile actor) => actor.FriendLevel?.GetLevelIndexByPoints(Friends.GetFriendshipPoints(actor)) ?? 0;

    /// <summary>True also for somebody with whom friendship has no levels.</summary>
    public bool IsMaxFriendshipLevel(ActorProfile actor) => GetFriendshipLevel(actor) >= (actor.FriendLevel?.MaxLevelIndex ?? 0);

    public int GetPointsToCurrentLevel(ActorProfile actor) => TableOf(actor).GetPointsToLevel(GetFriendshipCurrentLevel(actor));

    public int GetPointsToNextLevel(ActorProfile actor) => TableOf(actor).GetPointsToNextLevel(GetFriendshipCurrentLevel(actor));

    public float GetPercentInCurrentLevel(ActorProfile actor) => IsMaxFriendshipLevel(actor)
        ? 1
        : (float)(Friends.GetFriendshipPoints(actor) - GetPointsToCurrentLevel(actor)) / GetFriendshipCurrentLevel(actor).FriendshipPoints;

    /// <summary>Goes level by level: up to each level's first point, down to its last. A level outside the table means the nearest in it.</summary>
    public void SetFriendshipLevel(ActorProfile actor, int newLevel)
    {
        if (!Friends.IsFriend(actor))
        {
            return;
        }

        var steps = Math.Clamp(newLevel, 0, TableOf(actor).MaxLevelIndex) - GetFriendshipLevel(actor);
        for (var step = 0; step < Math.Abs(steps); step++)
        {
            var points = steps > 0 ? GetPointsToNextLevel(actor) : GetPointsToCurrentLevel(actor) - 1;
            AddFriendshipPoints(actor, points - Friends.GetFriendshipPoints(actor));
        }
    }

    /// <summary>Gives a friend who has no wish a new one.</summary>
    public void TrySetQuestResources(ActorProfile actor)
    {
        if (!IsMaxFriendshipLevel(actor) && !Friends.HasQuestRecourcesSet(actor))
        {
            SetQuestResources(actor);
        }
    }

    /// <summary>Draws a new wish: another item for each row of the friend's level.</summary>
    public void SetQuestResources(ActorProfile actor)
    {
        var level = GetFriendshipCurrentLevel(actor);
        var wish = new Dictionary<AssetDBEntryAsset, int>();
        foreach (var row in level.RequiredResources)
        {
            AssetDBEntryAsset[] candidates = [.. FindCandidates(row.Rarity, actor).Except(wish.Keys)];
            if (candidates.Length == 0)
            {
                Log.E("No available assets found.", "Rarity:", row.Rarity, "Actor:", actor, "Friendship Level:", level.FriendshipPoints);
                return;
            }

            wish.Add(candidates[Chance.Source.Next(candidates.Length)], row.Amount);
        }

        Friends.SetQuestResources(actor, wish);
    }

    /// <summary>Draws anew when the stored wish could not have been drawn at the friend's present level.</summary>
    public void ValidateQuestResources(ActorProfile actor)
    {
        if (actor.FriendLevel is null || Friends.QuestRecources(actor) is not { Count: > 0 } wish)
        {
            return;
        }

        var rows = GetFriendshipCurrentLevel(actor).RequiredResources.Select(row => (row.Rarity, row.Amount)).ToList();
        if (!wish.All(wanted => FindCandidates(wanted.Key.Rarity, actor).Contains(wanted.Key) && rows.Remove((wanted.Key.Rarity, wanted.Value))))
        {
            SetQuestResources(actor);
        }
    }

    /// <summary>Each friend takes one gift a day.</summary>
    public bool HadGiftToday(ActorProfile actor) => _storageParametersManager.GetValueOrDefault(GiftFlagOf(actor));

    public bool CanFinishFriendQuest(ActorProfile actor) =>
        !HadGiftToday(actor)
        && Friends.QuestRecources(actor) is { Count: > 0 } wish && wish.All(wanted => User.Items.NumberOfItem(wanted.Key) >= wanted.Value);

    /// <summary>Grants the wish, whole or not at all. True when that raised the level.</summary>
    public bool GiveRewards(ActorProfile actor)
    {
        if (!CanFinishFriendQuest(actor))
        {
            return false;
        }

        var given = new QuestResourcesDictionary();
        foreach (var (item, count) in Friends.QuestRecources(actor)!)
        {
            User.Items.TakeItem(item, count);
            given.Add(item.Id, count);
        }

        var level = GetFriendshipLevel(actor);
        User.Currency.AddSoft(GetFriendshipCurrentLevel(actor).ScReward);
        Friends.RemoveQuestResources(actor);
        _storageParametersManager.SetValue(GiftFlagOf(actor), true);
        var hasRisen = AddFriendshipPoints(actor, 1);
        EventManager<NPCFriendship.FinishedQuest>.Invoke(new(actor));
        AnalyticsHelper.Event(
            AnalyticsConstants.Events.NPC.Befriended,
            (AnalyticsConstants.Keys.Name, actor.FullName),
            (AnalyticsConstants.Keys.Level, level),
            (AnalyticsConstants.Keys.Resources, System.Text.Json.JsonSerializer.Serialize(new { k = given.Keys, v = given.Values })));
        return hasRisen;
    }

    /// <summary>Notes the recipe that the friend's present level will bring.</summary>
    public void SetQuestRewards(ActorProfile actor)
    {
        if (GetRecipeRewardByCurrentLevel(actor) is { } recipe)
        {
            Friends.SetRecipeReward(actor, recipe);
        }
    }

    /// <summary>Null at the last level.</summary>
    public AssetDBEntryAsset? GetRecipeRewardByCurrentLevel(ActorProfile actor)
    {
        var recipe = GetFriendshipCurrentLevel(actor).RecipeReward;
        if (recipe is null && !IsMaxFriendshipLevel(actor))
        {
            Log.E("Actor ", actor, " does not have a reward set for level ", GetFriendshipLevel(actor));
        }

        return recipe;
    }

    /// <summary>Hands out the noted recipe ahead of its level; nothing when none is noted.</summary>
    public void ClaimQuest(ActorProfile actor)
    {
        if (Friends.GetRecipeReward(actor) is { } recipe)
        {
            GiveRecipe(recipe);
            Friends.RemoveQuestRewards(actor);
        }
    }

    public NPCInteractionType GetNPCInteractionType(ActorProfile actor) =>
        User is not { IsLoaded: true } || Friends.IsFriendshipHidden(actor) || IsMaxFriendshipLevel(actor) ? NPCInteractionType.None
        : CanFinishFriendQuest(actor) ? NPCInteractionType.GiftRequestFinished
        : NPCInteractionType.GiftRequestOpen;

    private static StorageParameterBool GiftFlagOf(ActorProfile actor) => new() { Guid = actor.Guid, Storage = StorageParameterStorageType.Daily };

    private static NPCFriendLevelAsset TableOf(ActorProfile actor) =>
        actor.FriendLevel ?? throw new InvalidOperationException($"{actor} has no friendLevel.");

    private void GiveRecipe(AssetDBEntryAsset recipe)
    {
        if (!User.Items.HasItem(recipe))
        {
            User.Items.AddItem(recipe);
        }
    }

    /// <summary>People wish for what the player can already find or buy, as long as there is anything of that rarity.</summary>
    private AssetDBEntryAsset[] FindCandidates(ItemRarityType rarity, ActorProfile actor)
    {
        var candidates = _assetManager.GetManyByFilter(item => item.Rarity == rarity && CanBeWishedFor(item, actor));
        return Array.FindAll(candidates, IsWithinReach) is { Length: > 0 } withinReach ? withinReach : candidates;
    }

    /// <summary>What lies nowhere is sold in the village.</summary>
    private bool IsWithinReach(AssetDBEntryAsset item) =>
        (item.GetComponent<AssetDBHarmonyComponent>() is not { } gate || gate.AvailableAtHarmonyLevel <= User.Harmonies.Level(gate.Harmony!))
        && (item.GetComponent<AssetDBSpawnComponent>() is not { } find || find.SpawnAreas.Exists(area => area.Scene is not { } scene || User.Areas.IsOpen(scene)));

    private bool CanBeWishedFor(AssetDBEntryAsset item, ActorProfile actor)
    {
        var gate = item.GetComponent<AssetDBHarmonyComponent>();
        return item.HasTag(_ingredientTag)
            && !item.HasTag(_notNpcGivableTag)
            && (gate?.Harmony ?? _defaultHarmony) == TableOf(actor).Harmony
            && (gate?.AvailableAtHarmonyLevel ?? _defaultAvailableAtHarmonyLevel) <= GetFriendshipCurrentLevel(actor).MaxHarmonyLevel;
    }
}
