namespace Bramblemane.Game;

/// <summary>Shows one of the player's horses to the room, genes and all.</summary>
public sealed class HorseNetwork : AnimalNetwork
{
    [Sibling]
    private HorseData _horseData = null!;

    public override bool CanSpawn => _horseData.Data?.Entry is not null;

    protected override byte SpawnType => NetworkConst.SpawnTypeHorse;

    public override RoomMessage.Spawn GetUnitData()
    {
        var model = _horseData.Data!.Model;
        return base.GetUnitData() with { Breed = model.BreedId, DNA1 = model.HorseDNAPair.DNA1, DNA2 = model.HorseDNAPair.DNA2, Skill = model.SkillId };
    }
}
