/*
 * Resolves breed and skill ids against the settings and changes the local user's companions: which
 * one is active, which skill each has and how many slots there are. The state itself lives in the
 * user's Companions, Items and Customization, so queries here read it afresh at each call. While
 * enabled, it reacts to purchases and claimed rewards by adding slots, and to harmony levels by
 * raising skills. Selecting a companion only records the choice; putting it into the world is a
 * separate call to CompanionFactoryManager.
 */
namespace Bramblemane.Game;

/// <summary>Knows the breeds and skills of companions, and brings new ones to the player.</summary>
public sealed class CompanionManager : Component
{
    [Required]
    public CompanionManagerSettings Settings = null!;

    [Inject]
    private UserManager _userManager = null!;

    public IReadOnlyList<CompanionBreed> Breeds => Settings.Breeds!.AllBreeds;

    public IReadOnlyList<Skill> Skills => Settings.Skills;

    private CompanionsController Companions => _userManager.LocalUser.Companions;

    public CompanionBreed? GetBreedBy(string id) => Breeds.FirstOrDefault(breed => breed.Id == id);

    public CompanionBreed? GetBreedBy(AssetDBEntryAsset asset) => Breeds.FirstOrDefault(breed => breed.CustomizationAsset == asset);

    public bool HasBreed(string id) => GetBreedBy(id) is not null;

    /// <summary>
    /// An unknown id yields the first skill, which the settings check requires to be NoSkill, so
    /// the result can be used without a null test.
    /// </summary>
    public Skill GetSkillBy(string id) => Array.Find(Settings.Skills, skill => skill.Id == id) ?? Settings.Skills[0];

    /// <summary>
    /// Compares the stored id itself, so an entry with an unknown skill id is no pet here, although
    /// GetSkillBy would resolve it to NoSkill.
    /// </summary>
    public bool IsPet(CompanionEntry entry) => entry.CompanionModel.SkillId == Settings.NoSkill!.Id;

    public bool IsPet(AssetDBEntryAsset item) => item.Category?.Is(Settings.PetTag) == true;

    public CompanionModel GetCompanionModel(CompanionBreed breed, Skill skill) => new(breed.Id, skill.Id);

    public CompanionDataInstance GenerateDataInstance(CompanionEntry entry) =>
        new(entry, entry.CompanionModel, GetBreedBy(entry.CompanionModel.BreedId)!, GetSkillBy(entry.CompanionModel.SkillId));

    public CompanionDataInstance GenerateDataInstance(CompanionModel model) =>
        new(model, GetBreedBy(model.BreedId)!, GetSkillBy(model.SkillId));

    /// <summary>
    /// On false the list is still set, but empty.
    /// </summary>
    public bool TryFetchAllOfBreed(CompanionBreed breed, out List<CompanionEntry> companions)
    {
        companions = [.. Companions.Befriended.Where(companion => companion.CompanionModel.BreedId == breed.Id)];
        return companions.Count > 0;
    }

    public bool TryFetchAllOfBreed(Skill skill, out List<CompanionEntry> companions)
    {
        // Compares resolved skills, so companions with an unknown skill id are found under the
        // first skill.
        companions = [.. Companions.Befriended.Where(companion => GetSkillBy(companion.CompanionModel.SkillId) == skill)];
        return companions.Count > 0;
    }

    /// <summary>Counts at least 1, even when asked for none.</summary>
    public bool HasCompanion(CompanionBreed breed, int count) => TryFetchAllOfBreed(breed, out var companions) && companions.Count >= count;

    public bool HasCompanion(Skill skill, int count) => TryFetchAllOfBreed(skill, out var companions) && companions.Count >= count;

    /// <summary>False when it is the chosen one already. It comes into the world by <see cref="CompanionFactoryManager"/>.</summary>
    public bool SetActive(CompanionEntry entry)
    {
        if (Companions.IsActive(entry))
        {
            return false;
        }

        // The choice is recorded first, then the breed's item is put on the rider, so that both
        // name the same companion.
        Companions.SetActive(entry);
        _userManager.LocalUser.Customization.SetCustomization(GenerateDataInstance(entry).Breed.CustomizationAsset!);
        return true;
    }

    /// <summary>
    /// False when none was active, in which case the customization stays untouched as well.
    /// </summary>
    public bool TryDeselectActiveCompanion()
    {
        if (Companions.Active is null)
        {
            return false;
        }

        DeselectActiveCompanion(clearCustomization: true);
        return true;
    }

    /// <summary>
    /// Without clearCustomization the rider goes on wearing the pet item, though no companion is
    /// active.
    /// </summary>
    public void DeselectActiveCompanion(bool clearCustomization)
    {
        Companions.ClearActive();
        if (clearCustomization)
        {
            _userManager.LocalUser.Customization.ClearCustomization(Settings.PetTag!);
        }
    }

    public bool TrySelectRandom(AssetDBEntryAsset asset) => GetBreedBy(asset) is { } breed && TrySelectRandom(breed);

    /// <summary>False also when chance picks the one that is chosen already.</summary>
    public bool TrySelectRandom(CompanionBreed? breed)
    {
        if (breed is null)
        {
            Log.OE(this, "Trying to select companion with no defined breed.");
            return false;
        }

        // The list holds at least one companion once TryFetchAllOfBreed returns true, so the
        // random pick has something to choose from; owning none of the breed gives false.
        return TryFetchAllOfBreed(breed, out var companions) && SetActive(companions.GetRandomElement()!);
    }

    public bool TrySelectRandom(Skill? skill)
    {
        if (skill is null)
        {
            Log.OE(this, "Trying to select companion with no defined skill.");
            return false;
        }

        return TryFetchAllOfBreed(skill, out var companions) && SetActive(companions.GetRandomElement()!);
    }

    public static string GetRandomName() => HorseNames.GetRandomHorseName();

    public void AddSlot() => AddSlots(1);

    /// <summary>However its companions came, none of the herd stays out of sight for want of a place.</summary>
    public void MakeRoom()
    {
        // With 5 companions and 3 slots, 2 are added; with 3 companions and 5 slots the result is
        // -2 and the spare slots stay.
        var missing = Companions.Befriended.Count - _userManager.LocalUser.Items.NumberOfItem(Settings.CompanionSlotAsset!);
        if (missing > 0)
        {
            AddSlots(missing);
        }
    }

    /// <summary>Without a name it gets one by chance.</summary>
    public CompanionEntry AddCompanion(CompanionBreed breed, string? name, AssetDBEntryAsset? asset, AnimalSourceType source) =>
        Companions.Add(
            GetCompanionModel(breed, breed.SpeciesTierData.Skill!),
            string.IsNullOrEmpty(name) ? GetRandomName() : name,
            isNew: true,
            asset,
            source);

    public CompanionEntry AddCompanion(CompanionBreed breed, string? name, AnimalSourceType source) => AddCompanion(breed, name, null, source);

    /// <summary>Bought and given companions learn what wild ones of the player's harmony level can do already.</summary>
    public void SyncCompanionSkillLevelWithHarmony(CompanionEntry companion)
    {
        // Companions from other sources are left as they are, and so is one whose breed is unknown
        // or for which NextSkill has nothing to offer at the harmony level of its breed.
        if (companion.Source is AnimalSourceType.Bought or AnimalSourceType.Given
            && GetBreedBy(companion.CompanionModel.BreedId) is { } breed
            && breed.Species!.NextSkill(GetSkillBy(companion.CompanionModel.SkillId), _userManager.LocalUser.Harmonies.Level(breed.Harmony)) is { } skill)
        {
            Companions.SetNewSkill(companion, skill);
            // The object in the world holds a skill that was looked up when its instance was made,
            // so it needs a new instance if it stands for this very entry.
            if (GameLevel.Instance?.ActiveCompanion.OrNone()?.Get<CompanionData>() is { } inWorld && inWorld.Data?.Entry == companion)
            {
                inWorld.Setup(GenerateDataInstance(companion));
            }
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Harmony.LevelChangedEvent>(UpdateCompanionLevels);
        this.ListenWhileEnabled<Player.PurchasedItemEvent>(OnPurchasedItem);
        this.ListenWhileEnabled<AdventurePass.RewardClaimedEvent>(OnRewardClaimed);
    }

    private void OnPurchasedItem(Player.PurchasedItemEvent purchase)
    {
        // For a larger amount no slot is granted by item; MakeRoom alone covers what is missing.
        if (purchase.Amount <= 1)
        {
            GrantSlotFor(purchase.Item);
        }

        // Comes after the grant so that the new slot is counted: 4 companions on 3 slots get 1
        // from the grant and none here, while the reverse order would end with 5 slots.
        MakeRoom();
    }

    private void OnRewardClaimed(AdventurePass.RewardClaimedEvent reward)
    {
        // Each item is judged by itself, and one without an asset is passed over; MakeRoom then
        // runs once for the whole reward.
        Array.ForEach(reward.Items, item => GrantSlotFor(item.Asset));
        MakeRoom();
    }

    private void AddSlots(int count) => _userManager.LocalUser.Items.AddItem(Settings.CompanionSlotAsset!, count);

    /// <summary>A companion that cannot be released brings its own place.</summary>
    private void GrantSlotFor(AssetDBEntryAsset? item)
    {
        if (item is not null && IsPet(item) && GetBreedBy(item) is { IsUndeletable: true })
        {
            AddSlot();
        }
    }

    private void UpdateCompanionLevels(Harmony.LevelChangedEvent raised)
    {
        // Goes through the whole herd whichever harmony rose, because the sync reads the level
        // that belongs to each companion's own breed.
        foreach (var companion in Companions.Befriended)
        {
            SyncCompanionSkillLevelWithHarmony(companion);
        }
    }
}
