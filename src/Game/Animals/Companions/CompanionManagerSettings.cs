namespace Bramblemane.Game;

/// <summary>The breeds and skills of companions, and the items that belong to them.</summary>
public sealed class CompanionManagerSettings : DataAsset
{
    /// <summary>What items that are companions have as category, and the place in which the rider wears them.</summary>
    [Required]
    public Tag? PetTag;

    /// <summary>Makes room for one more companion.</summary>
    [Required]
    public AssetDBEntryAsset? CompanionSlotAsset;

    [Required]
    public CompanionBreedsDB? Breeds;

    /// <summary>The first stands in for one that is not known.</summary>
    [Required]
    public Skill[] Skills = [];

    [Required]
    public Skill? NoSkill;

    protected override void Check(ContentCheck check)
    {
        check.Require(Skills.FirstOrDefault() == NoSkill, nameof(Skills), "must begin with the skill that is none");
        check.Require(Skills.All(skill => skill is not null), nameof(Skills), "[Companion Manager Settings] There is a null value in list \"Skills\"");
    }
}
