namespace Bramblemane.Game;

/// <summary>The breeds and skills of horses, and how long they take to grow up.</summary>
public sealed class HorseManagerSettings : DataAsset
{
    /// <summary>A saved horse whose breed is gone becomes one of the first.</summary>
    [Required]
    public HorseBreed[] Breeds = [];

    [Required]
    public Skill[] Skills = [];

    /// <summary>Stands where a breed could stand and none does.</summary>
    [Required]
    public HorseBreed? NothingBreed;

    [Required]
    public Skill? NoSkill;

    /// <summary>Minutes from breeding until the foal can be claimed.</summary>
    public float FetusToFoalTime = 1;

    /// <summary>Minutes from breeding until a claimed foal is a horse.</summary>
    public float FetusToAdultTime = 1;

    protected override void Check(ContentCheck check)
    {
        check.Require(Breeds.Length > 0, nameof(Breeds), "must name at least one breed");
        check.Require(FetusToAdultTime > FetusToFoalTime, nameof(FetusToAdultTime), "must be longer than the time until birth");
    }
}
