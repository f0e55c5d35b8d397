/*
 * Shares the filter for events about a new horse: a subclass takes the animal out of its event and
 * calls ExecuteFor, which runs OnEvent if every required trait fits. Null or Undefined leaves a
 * trait out.
 */
namespace Bramblemane.Game;

/// <summary>Events about a new horse of the player's; small animals do not count.</summary>
public abstract class NewHorseEventNode<T> : FlowBaseEventManagerNode<T>
{
    public HorseBreed? RequiredBreed;

    public Species? RequiredSpecies;

    public SpeciesTier RequiredTier;

    public Harmony? RequiredHarmony;

    public Skill? RequiredSkill;

    public RunnerOutput OnEvent;

    protected void ExecuteFor(SceneObject animal)
    {
        // Without a Horse component or horse data nothing runs.
        if (animal.Get<Horse>()?.HorseData.Data is { } horse
            && (RequiredBreed is null || RequiredBreed == horse.Breed)
            && (RequiredSpecies is null || RequiredSpecies == horse.Breed.Species)
            && (RequiredTier == SpeciesTier.Undefined || RequiredTier == horse.Breed.SpeciesTier)
            && (RequiredHarmony is null || RequiredHarmony == horse.Breed.Harmony)
            && (RequiredSkill is null || RequiredSkill == horse.Skill))
        {
            ExecutePort(OnEvent);
        }
    }
}
