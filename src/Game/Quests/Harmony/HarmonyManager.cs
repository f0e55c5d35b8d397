namespace Bramblemane.Game;

/// <summary>Adds points to the harmony tracks, and turns every level reached into an announcement and a gift.</summary>
public sealed class HarmonyManager : Component, IInjectable
{
    /// <summary>Set by every new level; only a graph clears it.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _blockAddHorseStorageParameter = null!;

    [Authored]
    [Required]
    private ActorProfile _levelUpActor = null!;

    /// <summary>{0} is the level.</summary>
    [Authored]
    [Required]
    private LocalizationKey _newLevelKey = null!;

    [Authored]
    [Required]
    [Opens<HarmonyLevelUpGiftWindow>]
    private WindowHandle _harmonyGiftWindowHandle = null!;

    /// <summary>Flags that are set when any track reaches their level.</summary>
    [Authored]
    private Dictionary<int, StorageParameterBool> _harmonyLevelBoolStorageParameters = [];

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private BoostManager _boostManager = null!;

    [Inject]
    private AssetDBManager _assetManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private AnimalFriendshipManager _animalFriendshipManager = null!;

    private User User => _userManager.LocalUser;

    public void OnBindComplete()
    {
        this.Listen<Harmony.LevelChangedEvent>(OnLevelChanged);
        this.Listen<Animal.FriendshipChanged>(OnFriendshipChanged);

        // What the last area or the last run had no time to present.
        foreach (var due in User is { IsLoaded: true } ? User.Harmonies.DueGifts : [])
        {
            if (_horseManager.GetHarmonyBy(due.HarmonyId) is { } harmony && due.Level <= harmony.MaxLevel)
            {
                Announce(due.Level, harmony);
            }
        }
    }

    public void AddReputation(Harmony harmony, int points, bool ignoreBoost) =>
        User.Harmonies.AddReputation(harmony, ignoreBoost ? points : (int)MathF.Round(_boostManager.HarmonyMultiplier * points));

    /// <summary>What a gain in friendship with an animal of that level is worth, before any boost.</summary>
    public int GetPointsForFriendship(int fromLevel) =>
        fromLevel < _animalFriendshipManager.MaxLevel ? _animalFriendshipManager.HarmonyPointsLevelUp[fromLevel] : 0;

    /// <summary>Gives and shows a level's rewards as soon as the screen is free. Below 0 it is the level that the player has then.</summary>
    public void OpenRewardsWindow(int level, Harmony harmony) =>
        _sequenceManager.Enqueue(SequenceOrderType.HarmonyProgressionWindow, id => PresentGift(level, harmony, id), this);

    public void GiveRewards(int level, Harmony harmony)
    {
        level = Resolve(level, harmony);
        var rewards = harmony.GetLevelDataByLevel(level);
        User.Harmonies.SetGiftDue(harmony, level, isDue: false);
        User.ShowCredited(rewards.SoftCurrencyReward, rewards.HardCurrencyReward, rewards.ItemRewards.Select(reward => (reward.Item!, reward.Amount)));
        if (_backendManager.IsConnected)
        {
            User.RewardPackage.Collect(harmony.Id, level);
        }

        EventManager<Harmony.RewardsReceived>.Invoke(new(harmony, level));
    }

    /// <summary>Items with any of the tags, by the level of their first spawn row; with <paramref name="track"/>, only where that row is on it.</summary>
    public Dictionary<int, List<AssetDBEntryAsset>> GetAllItemSpawnsPerLevel(Tag[]? allowedTags, Harmony? track = null) => ByLevel(
        _assetManager.Assets.Where(item => item.HasEitherTag(allowedTags ?? [])),
        item => item.GetComponent<AssetDBSpawnComponent>() is { HideInHarmonyTrack: false, SpawnPerHarmonyLevels: [var first, ..] }
            && (track is null || first.Harmony == track) ? first.HarmonyLevel : null);

    public Dictionary<int, List<HorseBreed>> GetAllMountSpawnsPerLevel(Harmony? track = null) =>
        ByLevel(_horseManager.Breeds, breed => FirstLevelOf(breed, track));

    public Dictionary<int, List<CompanionBreed>> GetAllCompanionSpawnsPerLevel(Harmony? track = null) =>
        ByLevel(_companionManager.Breeds, breed => FirstLevelOf(breed, track));

    public List<HorseBreed>? GetMountsByLevel(int level) => GetAllMountSpawnsPerLevel().GetValueOrDefault(level);

    public List<CompanionBreed>? GetCompanionsByLevel(int level) => GetAllCompanionSpawnsPerLevel().GetValueOrDefault(level);

    private static int? FirstLevelOf(AnimalBreed breed, Harmony? track) =>
        breed.SpawnComponent is { HideInHarmonyTrack: false, SpawnWeightPerHarmonyLevels: [var first, ..] } && (track is null || first.Harmony == track)
            ? first.HarmonyLevel
            : null;

    private static Dictionary<int, List<T>> ByLevel<T>(IEnumerable<T> things, Func<T, int?> levelOf) =>
        things.GroupBy(levelOf).Where(group => group.Key is not null).ToDictionary(group => group.Key!.Value, group => group.ToList());

    private int Resolve(int level, Harmony harmony) => level < 0 ? User.Harmonies.Level(harmony) : Math.Min(level, harmony.MaxLevel);

    private void OnFriendshipChanged(Animal.FriendshipChanged changed)
    {
        if (changed.Animal?.Get<Horse>()?.HorseData.Data is { } horse)
        {
            AddReputation(horse.Breed.Harmony, GetPointsForFriendship(changed.FromLevel), ignoreBoost: false);
        }
    }

    private void OnLevelChanged(Harmony.LevelChangedEvent changed)
    {
        if (_harmonyLevelBoolStorageParameters.TryGetValue(changed.Level, out var flag))
        {
            _storageParametersManager.SetValue(flag, true);
        }

        _storageParametersManager.SetValue(_blockAddHorseStorageParameter, true);
        if (changed.Level > changed.PrevLevel)
        {
            // The queue of windows is lost with the area, so the gift that is still due is saved together with the level.
            User.Harmonies.SetGiftDue(changed.Harmony, changed.Level, isDue: true);
            Announce(changed.Level, changed.Harmony);
        }
    }

    private void Announce(int level, Harmony harmony) => _sequenceManager.Enqueue(SequenceOrderType.Dialogue, id => OpenDialogue(level, harmony, id), this);

    private void OpenDialogue(int level, Harmony harmony, int id)
    {
        var line = string.Format(System.Globalization.CultureInfo.CurrentCulture, _dialogueManager.FilterReplaceKeys(_newLevelKey.Text), level);
        var speech = new DialogueView.Speech(_dialogueManager.FilterReplaceKeys(_levelUpActor.FullName), line);
        _dialogueManager.CreateCharacterDialogue(speech, [new DialogueView.Option()], _levelUpActor, onClosed: () =>
        {
            _sequenceManager.Finish(id);
            _sequenceManager.Enqueue(SequenceOrderType.HarmonyProgressionWindow, next => PresentDueGift(level, harmony, next), this);
            _storageParametersManager.SetValue(_blockAddHorseStorageParameter, true);
        });
    }

    /// <summary>A graph may have handed it out meanwhile.</summary>
    private void PresentDueGift(int level, Harmony harmony, int id)
    {
        if (User.Harmonies.IsGiftDue(harmony, level))
        {
            PresentGift(level, harmony, id);
        }
        else
        {
            _sequenceManager.Finish(id);
        }
    }

    private void PresentGift(int level, Harmony harmony, int id)
    {
        level = Resolve(level, harmony);
        GiveRewards(level, harmony);
        _uiManager.OpenWindow<HarmonyLevelUpGiftWindow>(_harmonyGiftWindowHandle, window => window.Setup(level, harmony))
            .OnWindowDestroyed += () => _sequenceManager.Finish(id);
    }
}
