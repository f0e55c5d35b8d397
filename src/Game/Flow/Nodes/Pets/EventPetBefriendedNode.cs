namespace Bramblemane.Game;

/// <summary>A small wild animal has become a friend; horses do not count.</summary>
public sealed class EventPetBefriendedNode : FlowBaseEventManagerNode<Animal.BefriendEvent>
{
    public CompanionBreed? RequiredType;

    /// <summary>What animals of its tier can do.</summary>
    public Skill? RequiredSkill;

    public Species? RequiredSpecies;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.BefriendEvent ev)
    {
        if (ev.Animal.Get<CompanionData>()?.Data?.Breed is { } breed
            && (RequiredType is null || RequiredType == breed)
            && (RequiredSkill is null || RequiredSkill == breed.SpeciesTierData.Skill)
            && (RequiredSpecies is null || RequiredSpecies == breed.Species))
        {
            ExecutePort(OnEvent);
        }
    }
}
