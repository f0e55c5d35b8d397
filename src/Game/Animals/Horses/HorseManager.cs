namespace Bramblemane.Game;

/// <summary>Knows the breeds and skills of horses, makes new ones, and tells how grown up a foal is.</summary>
public sealed class HorseManager : Component
{
    private const float MinutesOfCentury = 100 * 365 * 24 * 60;

    [Required]
    public HorseManagerSettings Settings = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    public enum DevelopmentState
    {
        Fetus,
        FoalUnclaimed,
        FoalClaimed,
        Adult,
    }

    public IReadOnlyList<HorseBreed> Breeds => Settings.Breeds;

    public IReadOnlyList<Harmony> Harmonies => Settings.Harmonies;

    public HorseBreed NothingBreed => Settings.NothingBreed!;

    /// <summary>In minutes.</summary>
    public float FetusToFoalTime => Settings.FetusToFoalTime;

    /// <summary>In minutes.</summary>
    public float FoalToAdultTime => Settings.FetusToAdultTime;

    private HorsesController Horses => _userManager.LocalUser.Horses;

    public HorseBreed? GetBreedBy(string id)
    {
        var breed = FindBreed(id);
        if (breed is null)
        {
            Log.E("Breed is not found! Id", id);
        }

        return breed;
    }

    public bool HasBreed(string id) => FindBreed(id) is not null;

    public Harmony? GetHarmonyBy(string id)
    {
        var harmony = Array.Find(Settings.Harmonies, harmony => harmony.Id == id);
        if (harmony is null)
        {
            Log.E("Harmony is not found! Id", id);
        }

        return harmony;
    }

    public bool IsNothingBreed(string id) => NothingBreed.Id == id;

    /// <summary>How much a noise troubles wild horses; null when it does not.</summary>
    public HorseNoiseParameters? GetNoiseBy(NoiseType type) => Array.Find(Settings.DefaultNoises, noise => noise.SoundType == type);

    /// <summary>An unknown id means no skill.</summary>
    public Skill GetSkillBy(string id) => Array.Find(Settings.Skills, skill => skill.Id == id) ?? Settings.NoSkill!;

    public HorseModel GenerateHorseModel(HorseBreed breed) => GenerateHorseModel(breed, breed.DNACreator!.GenerateDNA());

    public HorseModel GenerateHorseModel(HorseBreed breed, HorseDNAPair dnaPair) =>
        GenerateHorseModel(breed, dnaPair, breed.SpeciesTierData.Skill!);

    public HorseModel GenerateHorseModel(HorseBreed breed, HorseDNAPair dnaPair, Skill skill) => new(breed.Id, dnaPair, skill.Id);

    public HorseDataInstance GenerateHorseDataInstance(HorseEntry entry) =>
        new(entry, entry.HorseModel, GetBreedBy(entry.HorseModel.BreedId)!, GetSkillBy(entry.HorseModel.SkillId));

    public HorseDataInstance GenerateHorseDataInstance(HorseModel model) =>
        new(model, GetBreedBy(model.BreedId)!, GetSkillBy(model.SkillId));

    public void AddSlot() => _userManager.LocalUser.Items.AddItem(Settings.MountSlotAsset!);

    /// <summary>False when it is the active one already.</summary>
    public bool SetActive(HorseEntry entry)
    {
        if (Horses.IsActive(entry))
        {
            return false;
        }

        Horses.SetActive(entry);
        return true;
    }

    /// <summary>Makes a grown horse of the breed the active one; false when there is none or it is that already.</summary>
    public bool TrySelectRandom(HorseBreed? breed)
    {
        if (breed is null)
        {
            Log.E("Trying to select horse with no defined breed.");
            return false;
        }

        var grown = Horses.Befriended.Where(horse => horse.HorseModel.BreedId == breed.Id && GetDevelopmentState(horse) == DevelopmentState.Adult).ToArray();
        return grown.Length > 0 && SetActive(grown[Chance.Source.Next(grown.Length)]);
    }

    public bool TryFetchAllOfBreed(HorseBreed breed, out List<HorseEntry> horses)
    {
        horses = [.. Horses.Befriended.Where(horse => horse.HorseModel.BreedId == breed.Id)];
        return horses.Count > 0;
    }

    /// <summary>Best dressed, best friends and rarest first; an alpaca counts a little more.</summary>
    public List<HorseEntry> GetBefriendedHorsesPointsSortedDescending() => [.. Horses.Befriended.Reverse().OrderByDescending(Score)];

    /// <summary>The levels at which the herd of an area changes.</summary>
    public List<int> GetHarmonySpawnTiers() => [.. Settings.HarmonySpawnChances.Select(chances => chances.Level)];

    /// <summary>Whether that level changes the herds. They only follow the harmony that wild horses come by.</summary>
    public bool IsSpawnTier(Harmony harmony, int level) =>
        GetHarmonySpawnTiers().Contains(level)
        && Breeds.Any(breed => breed.SpawnComponent?.SpawnWeightPerHarmonyLevels.Any(row => row.Harmony == harmony) == true);

    /// <summary>How a wild horse is met by a player of that harmony level.</summary>
    public HorseFSM.AIStates GetHorseStartingState(int level) =>
        Array.Find(Settings.HorseSickProbability, probability => (int)probability.Level == level)?.IsSick() == true
            ? HorseFSM.AIStates.Sick
            : HorseFSM.AIStates.Gracing;

    /// <summary>In whole minutes, however the settings say it. Endless is a century, which can still be added to a date.</summary>
    public long GetHorseDocileMinTimeTicks() => (long)Math.Min(Settings.DocileStateMinTimeMinutes, MinutesOfCentury) * TimeSpan.TicksPerMinute;

    /// <summary>Only such a horse can be ridden, bred, released or sent on a trip.</summary>
    public bool IsGrownAndHome(HorseEntry entry) => GetDevelopmentState(entry) == DevelopmentState.Adult && Horses.MinutesUntilForageDone(entry) == 0;

    public bool IsFoal(HorseEntry? entry) =>
        GetDevelopmentState(entry) is DevelopmentState.FoalUnclaimed or DevelopmentState.FoalClaimed;

    /// <summary>Both times count from the breeding, however late the foal was claimed.</summary>
    public DevelopmentState GetDevelopmentState(HorseEntry? entry)
    {
        if (entry?.Bred is not { } bred)
        {
            return DevelopmentState.Adult;
        }

        var age = _timeManager.UtcNow() - new DateTime(bred.CreationTimeTicks);
        return age < TimeSpan.FromMinutes(FetusToFoalTime) ? DevelopmentState.Fetus
            : bred.ClaimedTimeTicks == 0 ? DevelopmentState.FoalUnclaimed
            : bred.ClaimedTimeTicks > 0 && age < TimeSpan.FromMinutes(FoalToAdultTime) ? DevelopmentState.FoalClaimed
            : DevelopmentState.Adult;
    }

    /// <summary>The foal that is awaited or waits to be claimed, or the first horse of the herd that is that far.</summary>
    public HorseEntry? GetBreedingFoalModel(DevelopmentState state) => state is DevelopmentState.Fetus or DevelopmentState.FoalUnclaimed
        ? Horses.GetUnclaimedFoal() is { } foal && GetDevelopmentState(foal) == state ? foal : null
        : Horses.Befriended.FirstOrDefault(horse => GetDevelopmentState(horse) == state);

    /// <summary>Bought and given horses learn what wild ones of the player's harmony level can do already.</summary>
    public void SyncHorseSkillLevelWithHarmony(HorseEntry horse)
    {
        if (horse.Source is AnimalSourceType.Bought or AnimalSourceType.Given
            && GetBreedBy(horse.HorseModel.BreedId) is { } breed
            && breed.Species!.NextSkill(GetSkillBy(horse.HorseModel.SkillId), _userManager.LocalUser.Harmonies.Level(breed.Harmony)) is { } skill)
        {
            Horses.SetNewSkill(horse, skill);
            if (GameLevel.Instance?.ActiveHorse.OrNone()?.HorseData is { } inWorld && inWorld.Data?.Entry == horse)
            {
                inWorld.Setup(GenerateHorseDataInstance(horse));
            }
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<Harmony.LevelChangedEvent>(UpdateHorseSkills);

    private void UpdateHorseSkills(Harmony.LevelChangedEvent raised)
    {
        foreach (var horse in Horses.Befriended)
        {
            SyncHorseSkillLevelWithHarmony(horse);
        }
    }

    private int Score(HorseEntry horse)
    {
        var breed = GetBreedBy(horse.HorseModel.BreedId)!;
        return _userManager.LocalUser.HorseCustomization.GetItemsOnHorse(horse).Count
            + Horses.GetFriendshipLevelAndPercent(horse).Level
            + (int)breed.SpeciesTier
            + (breed.SpeciesType == SpeciesType.Horse ? 0 : 1);
    }

    private HorseBreed? FindBreed(string id) => IsNothingBreed(id) ? NothingBreed : Array.Find(Settings.Breeds, breed => breed.Id == id);
}
