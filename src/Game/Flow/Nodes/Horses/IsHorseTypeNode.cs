namespace Bramblemane.Game;

/// <summary>Tests what kind of horse one of the player's is; whatever is left out does not matter, but a wild one never fits.</summary>
public sealed class IsHorseTypeNode : FlowBaseNode
{
    private readonly Injected<HorseManager> _horseManager = new();

    /// <summary>BefriendedHorse stands for any horse of the player's herd.</summary>
    public NodeHorseHelper.HorseType Target;

    public HorseBreed? RequiredBreed;
    public Species? RequiredSpecies;
    public SpeciesTier RequiredTier;
    public Harmony? RequiredHerd;
    public Skill? RequiredSkill;
    public AnimalSourceType RequiredSource;
    public AnimalFilterNode.IsAgeType RequiredAge;

    [Output]
    public bool IsType => Target == NodeHorseHelper.HorseType.BefriendedHorse
        ? User.Horses.Befriended.Select(_horseManager.Required.GenerateHorseDataInstance).Any(Fits)
        : Fits(NodeHorseHelper.FindHorse(Target)?.HorseData.Data);

    private bool Fits(HorseDataInstance? horse) =>
        horse is { Entry: { } entry, Breed: var breed }
        && (RequiredBreed is null || RequiredBreed == breed)
        && (RequiredSpecies is null || RequiredSpecies == breed.Species)
        && (RequiredTier == SpeciesTier.Undefined || RequiredTier == breed.SpeciesTier)
        && (RequiredHerd is null || RequiredHerd == breed.Harmony)
        && (RequiredSkill is null || RequiredSkill == horse.Skill)
        && (RequiredSource == AnimalSourceType.None || RequiredSource == entry.Source)
        && (RequiredAge == AnimalFilterNode.IsAgeType.NotSet || (RequiredAge == AnimalFilterNode.IsAgeType.Foal) == _horseManager.Required.IsFoal(entry));
}
