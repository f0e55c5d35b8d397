/*
 * Matches an animal against a set of optional conditions. Each RunFilter overload starts from
 * something different (a scene object, a breed or an animal id) and ends in the same checks: one
 * Fits looks at breed and skill, the other at the horse's or companion's entry, which is null for
 * an animal the player doesn't own. All conditions must hold, and one left unset passes. An
 * unknown id throws, whereas an object that is neither horse nor companion just doesn't fit.
 */
namespace Bramblemane.Game;

/// <summary>Describes the animals that another node cares about; whatever is left out fits every animal.</summary>
public sealed class AnimalFilterNode : FlowBaseNode
{
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<CompanionManager> _companionManager = new();

    public IsAnimalType Type;

    public Input<Harmony> Harmony;

    public Input<Species> Species;

    /// <summary>
    /// While this is DoNotCompare, SpeciesTier isn't read at all and may stay empty.
    /// </summary>
    public NodeComparisonHelper.Comparisons SpeciesTierCompare;

    public Input<int> SpeciesTier;

    public Input<AnimalBreed> Breed;

    public Input<Skill> Skill;

    /// <summary>Every companion is as old as it should be; so it is with <see cref="Source"/>.</summary>
    public IsAgeType Age;

    public AnimalSourceType Source;

    public PersonalityType PersonalityType;

    public NodeComparisonHelper.Comparisons FriendshipCompare;

    public Input<int> FriendshipLevel;

    public enum IsAnimalType
    {
        NotSet,
        Mount,
        Companion,
    }

    public enum IsAgeType
    {
        NotSet,
        Foal,
        Adult,
    }

    private HorseManager HorseManager => _horseManager.Required;

    /// <summary>The first thing asked for that only a single animal has, or null.</summary>
    private string? TraitOfOneAnimal => this switch
    {
        { Age: not IsAgeType.NotSet } => "age type",
        { Source: not AnimalSourceType.None } => "source type",
        { FriendshipCompare: not NodeComparisonHelper.Comparisons.DoNotCompare } => "friendship level",
        { PersonalityType: not PersonalityType.NotSet } => "PersonalityType",
        _ => null,
    };

    /// <summary>For an animal of the world, whoever owns it.</summary>
    public bool RunFilter(SceneObject animal)
    {
        // An object without horse data falls through to the companion check, and one with neither
        // gives false.
        if (animal.Get<Horse>()?.HorseData.Data is { } horse)
        {
            return Fits(horse.Breed, horse.Skill) && Fits(horse.Entry);
        }

        return animal.Get<CompanionData>()?.Data is { } companion && Fits(companion.Breed, companion.Skill) && Fits(companion.Entry);
    }

    public bool RunFilter(AnimalBreed breed)
    {
        var fits = Fits(breed, breed.SpeciesTierData.Skill);
        // A breed has no entry to ask for age, source, friendship or personality, so a filter
        // wanting one of these is logged and answers false. The log is written only when the breed
        // fits otherwise.
        if (fits && TraitOfOneAnimal is { } trait)
        {
            Log.OE(this, $"Can't check {trait} using AnimalBreed in animal filter.");
            return false;
        }

        return fits;
    }

    /// <summary>For an animal of the player's.</summary>
    public bool RunFilter(int animalId)
    {
        // The result of the lookup isn't tested here: the type decides below, and an Undefined one
        // ends in the throw.
        User.Animals.TryGetAnimal(animalId, out var type, out var id);
        if (type == AnimalsType.Mount && User.Horses.GetHorseBy(id) is { } horse)
        {
            // Breed and skill are read from a data instance generated for the entry, so the animal
            // needs no body in the world.
            var data = HorseManager.GenerateHorseDataInstance(horse);
            return Fits(data.Breed, data.Skill) && Fits(horse);
        }

        if (type == AnimalsType.Companion && User.Companions.GetCompanionBy(id) is { } companion)
        {
            var data = _companionManager.Required.GenerateDataInstance(companion);
            return Fits(data.Breed, data.Skill) && Fits(companion);
        }

        throw type == AnimalsType.Undefined
            ? NodeError("Could not find a animal with id", animalId)
            : NodeError($"Could not find {(type == AnimalsType.Mount ? "mount" : "companion")} with id", animalId, "and entry id", id);
    }

    /// <summary>
    /// Both sides of the type test are booleans: with Mount wanted, a companion breed gives false
    /// == true and fails, a horse breed false == false and fits. An animal without a skill fails as
    /// soon as one is asked for.
    /// </summary>
    private bool Fits(AnimalBreed breed, Skill? skill) =>
        (Type == IsAnimalType.NotSet || (Type == IsAnimalType.Companion) == breed is CompanionBreed)
        && (Harmony.Read() is not { } harmony || harmony == breed.Harmony)
        && (Species.Read() is not { } species || species == breed.Species)
        && FitsTier((int)breed.SpeciesTier)
        && (Breed.Read() is not { } wanted || wanted == breed)
        && (Skill.Read() is not { } needed || needed == skill);

    /// <summary>A wild one has neither a source nor friends.</summary>
    private bool Fits(HorseEntry? horse) =>
        (Age == IsAgeType.NotSet || (Age == IsAgeType.Foal) == HorseManager.IsFoal(horse))
        && (Source == AnimalSourceType.None || Source == horse?.Source)
        && (PersonalityType == PersonalityType.NotSet || (horse is not null && PersonalityType == User.Horses.GetPersonality(horse)))
        && FitsFriendship(horse is null ? 0 : User.Horses.GetFriendshipLevelAndPercent(horse).Level);

    /// <summary>
    /// An unowned companion counts as friendship level 0 and fails any wanted personality.
    /// </summary>
    private bool Fits(CompanionEntry? companion) =>
        (PersonalityType == PersonalityType.NotSet || (companion is not null && PersonalityType == User.Companions.GetPersonality(companion.Id)))
        && FitsFriendship(companion is null ? 0 : User.Companions.GetFriendshipLevelAndPercent(companion.Id).Level);

    /// <summary>
    /// Throws for a wanted tier of 0 or below, but only if a comparison is chosen and the checks
    /// before it in Fits have passed.
    /// </summary>
    private bool FitsTier(int tier) =>
        SpeciesTierCompare == NodeComparisonHelper.Comparisons.DoNotCompare
        || NodeComparisonHelper.Compare(
            tier, SpeciesTier.Read() is > 0 and var wanted ? wanted : throw NodeError("SpeciesTier can not be 0 or below"), SpeciesTierCompare);

    private bool FitsFriendship(int level) => NodeComparisonHelper.Compare(level, FriendshipLevel.Read(), FriendshipCompare);

    /// <summary>
    /// A connected SpeciesTier is accepted whatever its value; FitsTier then tests the value when
    /// the filter runs.
    /// </summary>
    protected override void Check(ContentCheck check) => check.Require(
        SpeciesTierCompare == NodeComparisonHelper.Comparisons.DoNotCompare || SpeciesTier.IsConnected || SpeciesTier.Read() > 0,
        NodeName,
        "SpeciesTier must be above 0 to compare with");
}
