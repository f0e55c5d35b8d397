/*
 * Swaps the skill of the animal behind a scene object and sets its data component up anew, so that
 * the body shows the change at once. Whether the animal has an entry decides if the player's
 * record changes too. OnSuccess runs only when nothing has thrown.
 */
namespace Bramblemane.Game;

/// <summary>Teaches an animal another skill: one of the player's for good, a wild one for as long as it stands there.</summary>
public sealed class AnimalSkillChangeNode : FlowRunnerNode
{
    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<CompanionManager> _companionManager = new();

    public Input<SceneObject> AnimalObject;
    public Input<Skill> NewSkill;
    public RunnerOutput OnSuccess;

    [RunnerInput]
    public void Run()
    {
        var animal = GetObject(AnimalObject, "Could not get animal object");
        var skill = NewSkill.Read() ?? throw NodeError("Could not get skill");
        if (animal.Get<Horse>() is { } horse)
        {
            ChangeHorseSkill(horse.HorseData, skill);
        }
        else
        {
            ChangeCompanionSkill(
                animal.Get<CompanionData>() ?? throw NodeError($"{animal.Name} doesn't have a Horse or BasePet/Critter components attached to it!"),
                skill);
        }

        ExecutePort(OnSuccess);
    }

    private void ChangeHorseSkill(HorseData horseData, Skill skill)
    {
        var (horses, data) = (_horseManager.Required, horseData.Data!);
        if (data.Entry is not { } entry)
        {
            // Without an entry only the body's data is replaced; breed and DNA pair are carried
            // over so that the horse stays the same but for its skill.
            horseData.Setup(horses.GenerateHorseDataInstance(horses.GenerateHorseModel(data.Breed, data.Model.HorseDNAPair, skill)));
            return;
        }

        // The entry must change first, since the new data instance is generated from it and would
        // otherwise carry the old skill.
        User.Horses.SetNewSkill(entry, skill);
        horseData.Setup(horses.GenerateHorseDataInstance(entry));
    }

    private void ChangeCompanionSkill(CompanionData companionData, Skill skill)
    {
        var (companions, data) = (_companionManager.Required, companionData.Data!);
        if (data.Entry is not { } entry)
        {
            // The model is fetched by breed and skill, and no entry is made, so the companion
            // stays unowned.
            companionData.Setup(companions.GenerateDataInstance(companions.GetCompanionModel(data.Breed, skill)));
            return;
        }

        User.Companions.SetNewSkill(entry, skill);
        companionData.Setup(companions.GenerateDataInstance(entry));
    }
}
