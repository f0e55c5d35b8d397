/*
 * Keeps the running season, the player's progress in it and the claims that the server has
 * recorded. LoadAdventurePass comes first: it fetches the catalog, and Load then builds the
 * seasons, picks the one for now and reads the claims into User. From then on game events reach
 * AddPoints, which hands the points to the local user's progress and reports the levels passed.
 * Claiming goes through UnlockReward to the server, whose answer replaces User before Grant hands
 * out the contents and raises the event. Without a season HasInitialized is false, points are
 * dropped and members that read Pass throw.
 */
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants;
using static Bramblemane.Game.AnalyticsConstants.Events.AdventurePass;

namespace Bramblemane.Game;

/// <summary>Runs the season: it turns play into points and claims the rewards of the levels reached.</summary>
public sealed partial class AdventurePassManager : Component
{
    /// <summary>
    /// The point amounts here are defaults that authored data may replace. Every one of them goes
    /// through AddPoints.
    /// </summary>
    [Authored]
    private int _pointsBefriending = 80;

    [Authored]
    private int _pointsDailyQuest = 200;

    [Authored]
    private int _pointsNPCFriendshipLevelUp = 100;

    [Authored]
    private int _pointsClickingNewEntryInCollectionBook = 25;

    /// <summary>By the level that an animal's friendship reaches; higher levels bring what the last one does.</summary>
    [Authored]
    private int[] _pointsLevelUpAnimalPointsArray = [0, 20, 40, 80, 140, 220];

    /// <summary>Rewards of these kinds are shown in three dimensions.</summary>
    [Authored]
    [Required]
    private Tag[] _categoriesToShowAsRT = [];

    /// <summary>
    /// Befriending a horse of this breed earns nothing. With null no breed is left out.
    /// </summary>
    [Authored]
    private AnimalBreed? _breedToNotGivePointsFor;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    /// <summary>
    /// Holds ended and coming seasons too, so that GetPassBy can find one that no longer runs.
    /// </summary>
    private AdventurePass[] _passes = [];
    /// <summary>
    /// Chosen in Load and not looked at again by the clock, so a season that ends during play stays
    /// here until the next Load.
    /// </summary>
    private AdventurePass? _adventurePass;

    public bool HasInitialized => _adventurePass is not null;

    /// <summary>The season that ran when the game started; ask <see cref="HasInitialized"/> first.</summary>
    public AdventurePass Pass => _adventurePass ?? throw new InvalidOperationException("No season is running.");

    /// <summary>
    /// Starts as a player without claims, so it can be read before the server has answered.
    /// </summary>
    public AdventurePassUser User { get; private set; } = AdventurePassUser.Parse(null);

    /// <summary>The player's tasks are still those of a season that has ended.</summary>
    public bool HasExpired => Progress.HasPassId && (!HasInitialized || Progress.HasTasksOfEndedPass);

    /// <summary>
    /// Goes by the season's id, so a premium track bought in an earlier season doesn't count. It
    /// throws when no season runs.
    /// </summary>
    public bool HasPremium => User.PurchasedId == Pass.Id;

    /// <summary>
    /// The clock is read once, so both comparisons see the same moment. The start of the span
    /// belongs to it and its end doesn't.
    /// </summary>
    public bool IsSoonExpiring => _timeManager.UtcNowTicks() is var now && Pass.EndingPopupTicks <= now && now < Pass.EndDateTicks;

    /// <summary>Counts from 0.</summary>
    public int CurrentLevel => Progress.Level;

    public int CurrentPoints => Progress.Points;

    public AdventurePass.Level CurrentPassLevel => Pass.GetLevel(CurrentLevel);

    /// <summary>
    /// Levels count from 0, so a season of 30 levels has 29 as its highest.
    /// </summary>
    public int MaxLevel => Pass.NumLevels - 1;

    public bool IsMaxLevel => CurrentLevel >= MaxLevel;

    public bool IsMaxLevelAndPoints => Progress.IsMaxLevelAndPoints(Pass);

    public int LevelCost => Pass.HardCurrencyPricePerLevel;

    /// <summary>
    /// Read from the local user at every use and not kept, so a changed local user is followed.
    /// </summary>
    private AdventurePassController Progress => _userManager.LocalUser.AdventurePass;

    /// <summary>Part of every start; answers false when no season can be had.</summary>
    public void LoadAdventurePass(Action<bool> onComplete)
    {
        // The callback is answered on this path too, so a start without a connection goes on
        // without a season.
        if (!_backendManager.IsConnected)
        {
            onComplete(false);
            return;
        }

        _backendManager.GetCatalog((_, catalog) =>
        {
            // A missing catalog leaves the season as it was, which is none on the first call.
            if (catalog is not null)
            {
                Load(catalog);
            }

            onComplete(HasInitialized);
        });
    }

    public bool IsRTCategory(Tag? tag) => tag is not null && _categoriesToShowAsRT.Any(tag.Is);

    public void AddPoints(int points)
    {
        // A full last level has nowhere to put more points. The check also keeps that level from
        // being reported again.
        if (!HasInitialized || IsMaxLevelAndPoints)
        {
            return;
        }

        // Taken before the points are added, because CurrentLevel may move by several levels in
        // one call.
        var before = CurrentLevel;
        if (!Progress.AddPoints(Pass, points))
        {
            return;
        }

        // Reports the levels that were left behind: going from 3 to 5 reports 3 and 4. The last
        // level can't be left, so it is reported itself once its points are full.
        foreach (var level in IsMaxLevelAndPoints ? [CurrentLevel] : Enumerable.Range(before, CurrentLevel - before))
        {
            AnalyticsHelper.Event(UnlockedLevel, (Keys.Value, level), (Keys.Id, Pass.Id));
        }
    }

    /// <summary>For testers.</summary>
    public void CompleteCurrentLevel() => AddPoints(CurrentPassLevel.PointsToNextLevel - CurrentPoints);

    /// <summary>For testers: back to the beginning of the level before. What was claimed stays claimed.</summary>
    public void DebugLevelDown() => Progress.SetLevel(Math.Max(0, CurrentLevel - 1));

    /// <summary>A premium reward counts as waiting whether or not the player has that track.</summary>
    public APLevelState GetLevelState(int level)
    {
        // At level 4, level 4 is in progress, 5 is locked and 3 is completed. The last level has
        // none after it, so full points complete it instead.
        if (level >= CurrentLevel && !IsMaxLevelAndPoints)
        {
            return level == CurrentLevel ? APLevelState.InProgress : APLevelState.Locked;
        }

        // The two tracks add their flags independently. Completed alone means that both rewards
        // are claimed.
        return APLevelState.Completed
            | (User.IsClaimed(Pass, free: true, level) ? 0 : APLevelState.CollectFree)
            | (User.IsClaimed(Pass, free: false, level) ? 0 : APLevelState.CollectPremium);
    }

    public bool HasAnythingToClaim() => HasInitialized && Unclaimed(Pass).Any(reward => reward.Level < CurrentLevel && !reward.Bundle.IsEmptyBundle);

    public void UnlockReward(int levelIndex, bool unlockFree, Action<bool> onComplete)
    {
        // Stops a second claim before the server is asked; the log counts levels from 1, as the
        // player sees them.
        if (User.IsClaimed(Pass, unlockFree, levelIndex))
        {
            Log.E("[AdventurePassManager] Reward is already claimed:", levelIndex + 1, "free:", unlockFree);
            onComplete(false);
            return;
        }

        _backendManager.CollectAdventurePassReward(Pass.Id, levelIndex, unlockFree, (success, _, user) =>
        {
            if (success)
            {
                // User is replaced before Grant raises its event, because listeners ask
                // HasAnythingToClaim and would otherwise still find this reward waiting.
                User = new AdventurePassUser(user!);
                AnalyticsHelper.Event(ClaimedLevel, (Keys.Value, levelIndex), (Keys.Source, unlockFree ? Values.Free : Values.Premium), (Keys.Id, Pass.Id));
                Grant(new Reward(levelIndex, unlockFree, Pass.GetLevel(levelIndex).Reward(unlockFree)));
            }

            onComplete(success);
        });
    }

    public AdventurePass? GetPassBy(string id) => Array.Find(_passes, pass => pass.Id == id);

    protected override void OnEnable()
    {
        // The handlers hear events only while this component is enabled; what happens in between
        // earns no points.
        this.ListenWhileEnabled<Animal.BefriendEvent>(OnBefriended);
        this.ListenWhileEnabled<Quest2.ChangedEvent>(OnQuestChanged);
        this.ListenWhileEnabled<Animal.FriendshipChanged>(OnAnimalFriendshipChanged);
        this.ListenWhileEnabled<NPCFriendship.NewFriendLevel>(OnNewFriendLevel);
        this.ListenWhileEnabled<Player.ItemSeenEvent>(OnItemSeen);
    }

    /// <summary>
    /// An empty or unreadable minimum sets no limit. Versions compare number by number, so a
    /// minimum of 1.10.0 shuts out 1.9.0.
    /// </summary>
    private static bool SuitsThisVersion(AdventurePass pass) =>
        !Version.TryParse(pass.MinimumAppVersion, out var least) || least <= Version.Parse(Core.Version);

    private void Load(IReadOnlyList<CatalogItem> catalog)
    {
        // Without an entry the list is empty, which leads to no season and not to an error.
        var list = _backendManager.TitleData.GetValueOrDefault(AdventurePassTitleData.TitleDataKey, "[]");
        var records = JsonSerializer.Deserialize<AdventurePassTitleData[]>(list)!;
        var now = _timeManager.UtcNowTicks();
        _passes = [.. records.Select(record => new AdventurePass(record, catalog))];
        // Both ends belong to the season. If seasons overlap, the first in the server's list that
        // suits this version wins.
        _adventurePass = Array.Find(_passes, pass => pass.StartDateTicks <= now && now <= pass.EndDateTicks && SuitsThisVersion(pass));
        User = AdventurePassUser.Parse(_backendManager.UserReadOnlyData.GetValueOrDefault(AdventurePassUserReadOnlyData.UserReadOnlyDataKey)?.Value);
        if (HasInitialized)
        {
            Progress.InitAdventurePass(Pass);
            DeliverMissedLevels();
        }
    }

    /// <summary>The rewards of every level, reached or not, on the tracks that the player has.</summary>
    private IEnumerable<Reward> Unclaimed(AdventurePass pass) =>
        from level in Enumerable.Range(0, pass.NumLevels)
        from isFree in User.PurchasedId == pass.Id ? new[] { true, false } : [true]
        where !User.IsClaimed(pass, isFree, level)
        select new Reward(level, isFree, pass.GetLevel(level).Reward(isFree));

    /// <summary>
    /// Gives the contents when the catalog item holds a bundle, but raises the event either way, so
    /// the displays hear of every granted reward.
    /// </summary>
    private void Grant(Reward reward)
    {
        if (reward.Bundle.CatalogItem.Bundle is { } bundle)
        {
            _backendManager.GiveBundleContentToUser(bundle);
        }

        EventManager<AdventurePass.RewardClaimedEvent>.Invoke(new(reward.Level, reward.IsFree, reward.Bundle.Items));
    }

    private void OnBefriended(Animal.BefriendEvent befriended)
    {
        // An animal without horse data or without a breed earns points; only a known breed that
        // equals the excluded one is turned away.
        if (befriended.Animal.Get<HorseData>()?.Data?.Breed is not { } breed || breed != _breedToNotGivePointsFor)
        {
            AddPoints(_pointsBefriending);
        }
    }

    private void OnQuestChanged(Quest2.ChangedEvent changed)
    {
        if (changed is { Type: Quest2.ChangedEvent.EventType.Finished, Quest.Type: QuestType.DailyQuest })
        {
            AddPoints(_pointsDailyQuest);
        }
    }

    private void OnAnimalFriendshipChanged(Animal.FriendshipChanged changed)
    {
        if (changed.DidLevelUp)
        {
            // With the defaults, reaching level 3 gives 80 and level 7 gives the last entry, 220.
            // Levels skipped on the way add nothing. The array needs at least one entry.
            AddPoints(_pointsLevelUpAnimalPointsArray[Math.Min(changed.ToLevel, _pointsLevelUpAnimalPointsArray.Length - 1)]);
        }
    }

    private void OnNewFriendLevel(NPCFriendship.NewFriendLevel reached) => AddPoints(_pointsNPCFriendshipLevelUp);

    private void OnItemSeen(Player.ItemSeenEvent seen) => AddPoints(_pointsClickingNewEntryInCollectionBook);

    /// <summary>
    /// Level counts from 0 here as well.
    /// </summary>
    private readonly record struct Reward(int Level, bool IsFree, AdventurePass.Bundle Bundle);
}
