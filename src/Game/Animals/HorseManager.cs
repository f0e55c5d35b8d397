/*
 * Looks up breeds and skills in the settings, builds horse models and data instances from them,
 * and works out a horse's stage of growth from the clock. A model holds the ids of breed and skill
 * beside the genes; GenerateHorseDataInstance turns these ids back into the objects they name. The
 * stage is computed at each call from stored ticks, so nothing has to be updated as time passes.
 * While enabled, the manager also answers changes of harmony level by going through the herd and
 * giving new skills where they are due.
 */
namespace Bramblemane.Game;

/// <summary>Knows the breeds and skills of horses, makes new ones, and tells how grown up a foal is.</summary>
public sealed class HorseManager : Component, IInjectable
{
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

    public HorseBreed NothingBreed => Settings.NothingBreed!;

    /// <summary>In minutes.</summary>
    public float FetusToFoalTime => Settings.FetusToFoalTime;

    /// <summary>In minutes.</summary>
    public float FoalToAdultTime => Settings.FetusToAdultTime;

    /// <summary>
    /// Read through LocalUser at each use, so no herd of an earlier user is kept.
    /// </summary>
    private HorsesController Horses => _userManager.LocalUser.Horses;

    public void OnBindComplete() => this.Inject();

    /// <summary>
    /// Logs an error and returns null for an unknown id; HasBreed asks the same without logging.
    /// The id of NothingBreed counts as found.
    /// </summary>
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

    public bool IsNothingBreed(string id) => NothingBreed.Id == id;

    /// <summary>An unknown id means no skill.</summary>
    public Skill GetSkillBy(string id) => Array.Find(Settings.Skills, skill => skill.Id == id) ?? Settings.NoSkill!;

    /// <summary>
    /// Draws genes at each call, so the breed must have a DNACreator.
    /// </summary>
    public HorseModel GenerateHorseModel(HorseBreed breed) => GenerateHorseModel(breed, breed.DNACreator!.GenerateDNA());

    public HorseModel GenerateHorseModel(HorseBreed breed, HorseDNAPair dnaPair) =>
        GenerateHorseModel(breed, dnaPair, breed.SpeciesTierData.Skill!);

    public HorseModel GenerateHorseModel(HorseBreed breed, HorseDNAPair dnaPair, Skill skill) => new(breed.Id, dnaPair, skill.Id);

    /// <summary>
    /// An unknown skill id ends as NoSkill, but the breed has no such fallback, so its id must be a
    /// known one.
    /// </summary>
    public HorseDataInstance GenerateHorseDataInstance(HorseEntry entry) =>
        new(entry, entry.HorseModel, GetBreedBy(entry.HorseModel.BreedId)!, GetSkillBy(entry.HorseModel.SkillId));

    public HorseDataInstance GenerateHorseDataInstance(HorseModel model) =>
        new(model, GetBreedBy(model.BreedId)!, GetSkillBy(model.SkillId));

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

    /// <summary>
    /// False for a Fetus, and for null, which counts as Adult.
    /// </summary>
    public bool IsFoal(HorseEntry? entry) =>
        GetDevelopmentState(entry) is DevelopmentState.FoalUnclaimed or DevelopmentState.FoalClaimed;

    /// <summary>Both times count from the breeding, however late the foal was claimed.</summary>
    public DevelopmentState GetDevelopmentState(HorseEntry? entry)
    {
        // A missing entry, or one without a breeding record, counts as grown.
        if (entry?.Bred is not { } bred)
        {
            return DevelopmentState.Adult;
        }

        // The ticks must be UTC, as subtracting dates does not convert between time zones.
        var age = _timeManager.UtcNow() - new DateTime(bred.CreationTimeTicks);
        // The order decides. With times of 10 and 30 minutes, age 5 is Fetus and age 10 already
        // FoalUnclaimed. Claimed at 12, it is FoalClaimed until 30. Never claimed, it is still
        // FoalUnclaimed at 40, and a claim then makes it Adult at once.
        return age < TimeSpan.FromMinutes(FetusToFoalTime) ? DevelopmentState.Fetus
            : bred.ClaimedTimeTicks == 0 ? DevelopmentState.FoalUnclaimed
            : age < TimeSpan.FromMinutes(FoalToAdultTime) ? DevelopmentState.FoalClaimed
            : DevelopmentState.Adult;
    }

    /// <summary>The foal that is awaited or waits to be claimed, or the first horse of the herd that is that far.</summary>
    public HorseEntry? GetBreedingFoalModel(DevelopmentState state) => state is DevelopmentState.Fetus or DevelopmentState.FoalUnclaimed
        ? Horses.GetUnclaimedFoal() is { } foal && GetDevelopmentState(foal) == state ? foal : null
        : Horses.Befriended.FirstOrDefault(horse => GetDevelopmentState(horse) == state);

    /// <summary>Bought and given horses learn what wild ones of the player's harmony level can do already.</summary>
    public void SyncHorseSkillLevelWithHarmony(HorseEntry horse)
    {
        // The source is tested first, so other horses cost no lookup. A null breed or a null next
        // skill leaves the horse as it is.
        if (horse.Source is AnimalSourceType.Bought or AnimalSourceType.Given
            && GetBreedBy(horse.HorseModel.BreedId) is { } breed
            && breed.Species!.NextSkill(GetSkillBy(horse.HorseModel.SkillId), _userManager.LocalUser.Harmonies.Level(breed.Harmony)) is { } skill)
        {
            Horses.SetNewSkill(horse, skill);
        }
    }

    protected override void OnEnable() => EventManager<Harmony.LevelChangedEvent>.Subscribe(UpdateHorseSkills);

    /// <summary>
    /// Must mirror OnEnable, or the event would go on calling a disabled manager.
    /// </summary>
    protected override void OnDisable() => EventManager<Harmony.LevelChangedEvent>.Unsubscribe(UpdateHorseSkills);

    /// <summary>
    /// Does not read which harmony changed: each horse is checked against the level of its own
    /// breed's harmony.
    /// </summary>
    private void UpdateHorseSkills(Harmony.LevelChangedEvent raised)
    {
        foreach (var horse in Horses.Befriended)
        {
            SyncHorseSkillLevelWithHarmony(horse);
        }
    }

    /// <summary>
    /// NothingBreed is compared first and so wins over an equal id in the list; among duplicates
    /// there, the first is taken.
    /// </summary>
    private HorseBreed? FindBreed(string id) => IsNothingBreed(id) ? NothingBreed : Array.Find(Settings.Breeds, breed => breed.Id == id);
}
