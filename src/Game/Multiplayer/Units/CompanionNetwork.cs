/*
 * Adds the companion's breed and skill to the spawn data of the base class, and lets it be shown
 * once its data has an entry.
 */
namespace Bramblemane.Game;

/// <summary>Shows the player's companion to the room.</summary>
public sealed class CompanionNetwork : AnimalNetwork
{
    [Sibling]
    private CompanionData _companionData = null!;

    public override bool CanSpawn => _companionData.Data?.Entry is not null;

    protected override byte SpawnType => NetworkConst.SpawnTypeCompanion;

    public override RoomMessage.Spawn GetUnitData()
    {
        // Needs Data to be set, which CanSpawn being true guarantees.
        var model = _companionData.Data!.Model;
        return base.GetUnitData() with { Breed = model.BreedId, Skill = model.SkillId };
    }
}
