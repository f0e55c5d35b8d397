namespace Bramblemane.Game;

/// <summary>
/// A player who has come so far, a snapshot for tests and for looking at late parts of the game. Everything is given
/// by the rules of play, so that no such player has what nobody can have.
/// </summary>
public sealed class SavedPlayer : DataAsset
{
    /// <summary>Of a captured game: its saves, in the folder players/NAME. Coins and items are then what the player owns in all.</summary>
    public string[] SaveFileNames = [];

    public int Coins;

    public Dictionary<AssetDBEntryAsset, int> Items = [];

    public AssetDBEntryAsset[] Wears = [];

    public OwnedHorse[] Horses = [];

    public CompanionBreed[] Companions = [];

    /// <summary>Levels reached, with what each of them brings.</summary>
    public Dictionary<Harmony, int> Harmonies = [];

    /// <summary>People and the points of their friendship.</summary>
    public Dictionary<ActorProfile, int> Friends = [];

    public SceneAsset[] Areas = [];

    public Quest2Asset[] FinishedQuests = [];

    public Quest2Asset[] Quests = [];

    /// <summary>Logs in and makes the player of this run's profile this one. Rewards are in the account at the next start.</summary>
    public void Make(Action<bool> onComplete) => Core.Require<BackendManager>().RequestToken(isLoggedIn =>
    {
        if (!isLoggedIn)
        {
            onComplete(false);
            return;
        }

        CopySaveFiles();
        var users = Core.Require<UserManager>();
        users.LoadOnlineUser(isLoaded =>
        {
            if (isLoaded)
            {
                ApplyTo(users.LocalUser);
            }

            onComplete(isLoaded);
        });
    });

    internal void CopySaveFiles()
    {
        foreach (var name in SaveFileNames)
        {
            File.Copy(PathOf(name), Path.Combine(Profile.AccountFolder, $"{name}.{StorageManager.SaveExt}"), overwrite: true);
        }
    }

    internal void ApplyTo(User user)
    {
        SeeSeason(user);
        var isCaptured = SaveFileNames.Length > 0;
        user.Currency.AddSoft(isCaptured ? Math.Max(0, Coins - user.Currency.Soft) : Coins);
        foreach (var (item, count) in Items)
        {
            if ((isCaptured ? count - user.Items.NumberOfItem(item) : count) is > 0 and var missing)
            {
                user.Items.AddItem(item, missing);
            }
        }

        foreach (var item in Wears)
        {
            user.Items.AddItem(item);
            user.Customization.SetCustomization(item);
        }

        foreach (var (harmony, reached) in Harmonies)
        {
            user.Harmonies.SetLevel(harmony, reached);
            for (var level = 1; level <= reached; level++)
            {
                user.RewardPackage.Collect(harmony.Id, level);
            }
        }

        foreach (var horse in Horses)
        {
            horse.AddTo(user);
        }

        foreach (var breed in Companions)
        {
            Core.Require<CompanionManager>().AddCompanion(breed, "", AnimalSourceType.Befriended);
        }

        if (user.Companions.Befriended is [var first, ..])
        {
            Core.Require<CompanionManager>().SetActive(first);
        }

        foreach (var (actor, points) in Friends)
        {
            user.NPCFriends.Add(actor);
            user.NPCFriends.AddFriendshipPoints(actor, points);
        }

        foreach (var area in Areas)
        {
            user.Areas.Unlock(area);
        }

        foreach (var quest in FinishedQuests)
        {
            user.Quests2.ForceFinishQuest(quest);
        }

        foreach (var quest in Quests)
        {
            user.Quests2.StartQuest(quest);
        }
    }

    protected override void Check(ContentCheck check)
    {
        foreach (var name in SaveFileNames.Where(name => !File.Exists(PathOf(name))))
        {
            check.Problem(nameof(SaveFileNames), $"there is no file {PathOf(name)}");
        }
    }

    /// <summary>A player who is this far has already been told of the season.</summary>
    private static void SeeSeason(User user)
    {
        var seasons = Core.Require<AdventurePassManager>();
        seasons.LoadAdventurePass(isRunning => user.Settings.SetLastAdventurePassIdSeen(isRunning ? seasons.Pass.Id : ""));
    }

    private string PathOf(string saveFileName) => Path.Combine(Assets.Folder, "players", Name, saveFileName + SaveCapture.FileEnding);

    public sealed class OwnedHorse
    {
        [Required]
        public HorseBreed? Breed;

        [Required]
        public string Name = "";

        public int FriendshipLevel;

        public Dictionary<Tag, AssetDBEntryAsset> Wears = [];

        public bool IsRidden;

        internal void AddTo(User user)
        {
            var horse = user.Horses.Add(Core.Require<HorseManager>().GenerateHorseModel(Breed!), Name, isNew: false, AnimalSourceType.Befriended);
            user.Horses.ForceSetFriendShipLevel(horse, FriendshipLevel, null);
            foreach (var (place, item) in Wears)
            {
                user.Items.AddItem(item);
                user.HorseCustomization.SetCustomization(item, place, horse, null);
            }

            if (IsRidden)
            {
                user.Horses.SetActive(horse);
            }
        }
    }
}
