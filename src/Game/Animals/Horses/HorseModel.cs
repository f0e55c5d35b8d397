namespace Bramblemane.Game;

/// <summary>What makes a horse the one it is. It never changes: with another skill it is another model.</summary>
public sealed class HorseModel
{
    [Authored, IdOf(typeof(HorseBreed))]
    private string _breedId = "";

    [Authored]
    private HorseDNAPair _horseDNAPair = new("", "");

    [Authored, IdOf(typeof(Skill))]
    private string _skillId = "";

    public HorseModel(string breedId, HorseDNAPair horseDNAPair, string skillId)
    {
        _breedId = breedId;
        _horseDNAPair = horseDNAPair;
        _skillId = skillId;
    }

    private HorseModel()
    {
    }

    public string BreedId => _breedId;

    public HorseDNAPair HorseDNAPair => _horseDNAPair;

    public string SkillId => _skillId;
}

/// <summary>A horse as whatever shows it needs it: its model with breed and skill looked up.</summary>
public sealed class HorseDataInstance(HorseEntry? entry, HorseModel model, HorseBreed breed, Skill skill)
{
    public HorseDataInstance(HorseModel model, HorseBreed breed, Skill skill)
        : this(null, model, breed, skill)
    {
    }

    public HorseModel Model { get; set; } = model;

    /// <summary>Null while nobody owns the horse.</summary>
    public HorseEntry? Entry { get; set; } = entry;

    public HorseBreed Breed { get; set; } = breed;

    public Skill Skill { get; set; } = skill;

    /// <summary>Nobody's horse of that breed, with genes by chance.</summary>
    public static HorseDataInstance NewExample(HorseBreed breed)
    {
        var skill = breed.SpeciesTierData.Skill!;
        return new HorseDataInstance(new HorseModel(breed.Id, breed.DNACreator!.GenerateDNA(), skill.Id), breed, skill);
    }

    public void SetEntry(HorseEntry entry) => Entry = entry;
}
