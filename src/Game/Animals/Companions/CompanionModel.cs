namespace Bramblemane.Game;

/// <summary>What makes a companion the one it is. It never changes: with another skill it is another model.</summary>
public sealed class CompanionModel
{
    [Authored, IdOf(typeof(CompanionBreed))]
    private string _animalId = "";

    [Authored, IdOf(typeof(Skill))]
    private string _skillId = "";

    public CompanionModel(string animalId, string skillId)
    {
        _animalId = animalId;
        _skillId = skillId;
    }

    private CompanionModel()
    {
    }

    public string BreedId => _animalId;

    public string SkillId => _skillId;
}

/// <summary>A companion as whatever shows it needs it: its model with breed and skill looked up.</summary>
public sealed class CompanionDataInstance(CompanionEntry? entry, CompanionModel model, CompanionBreed breed, Skill skill)
{
    public CompanionDataInstance(CompanionModel model, CompanionBreed breed, Skill skill)
        : this(null, model, breed, skill)
    {
    }

    public CompanionModel Model { get; set; } = model;

    /// <summary>Null while nobody owns the animal.</summary>
    public CompanionEntry? Entry { get; set; } = entry;

    public CompanionBreed Breed { get; set; } = breed;

    public Skill Skill { get; set; } = skill;

    public void SetEntry(CompanionEntry entry) => Entry = entry;
}
