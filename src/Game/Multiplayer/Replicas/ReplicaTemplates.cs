/*
 * Build refuses implausible positions and rotations, picks a template by spawn type and
 * instantiates it where the owner says the unit is. For horses and companions, a Prepare method
 * first checks the breed and hands the data to PreInstantiate, so it must be followed directly by
 * the instantiation. If a check fails the result is null, and MultiplayerGameManager then keeps no
 * replica.
 */
namespace Bramblemane.Game;

/// <summary>Builds the look-alike of a friend's unit from this game's own content.</summary>
public sealed class ReplicaTemplates
{
    private const int MostGenes = 64;

    private readonly Injected<HorseManager> _horseManager = new();
    private readonly Injected<CompanionManager> _companionManager = new();

    [Required]
    public Template TemplateHuskPlayer = null!;

    [Required]
    public Template TemplateHuskHorse = null!;

    [Required]
    public Template TemplateHuskCompanion = null!;

    /// <summary>Null for what this game does not know, or what cannot be.</summary>
    public NetworkHusk? Build(RoomMessage.Spawn spawn)
    {
        // Plausibility comes before the switch, so that no data is prepared for a unit that will
        // not be built.
        var template = !NetworkUtils.IsPlausible(spawn.Position, spawn.Rotation) ? null : spawn.SpawnType switch
        {
            NetworkConst.SpawnTypePlayer => TemplateHuskPlayer,
            NetworkConst.SpawnTypeHorse => PrepareHorse(spawn),
            NetworkConst.SpawnTypeCompanion => PrepareCompanion(spawn),
            _ => null,
        };
        return template?.Instantiate(spawn.Position, NetworkUtils.PlanarFloatToQuaternion(spawn.Rotation)).Get<NetworkHusk>();
    }

    /// <summary>
    /// A null strand fails, because comparing a null length gives false. 64 genes pass and 65 do
    /// not.
    /// </summary>
    private static bool IsStrand(string? strand) => strand?.Length <= MostGenes && strand.All(gene => gene is HorseDNAPair.Positive or HorseDNAPair.Negative);

    private Template? PrepareHorse(RoomMessage.Spawn spawn)
    {
        var horses = _horseManager.Required;
        if (spawn.Breed is not { } breed || !horses.HasBreed(breed) || horses.IsNothingBreed(breed) || !IsStrand(spawn.DNA1) || !IsStrand(spawn.DNA2))
        {
            return null;
        }

        var model = new HorseModel(breed, new HorseDNAPair(spawn.DNA1!, spawn.DNA2!), spawn.Skill ?? "");
        HorseData.PreInstantiate(horses.GenerateHorseDataInstance(model), spawnHorseModel: true);
        return TemplateHuskHorse;
    }

    private Template? PrepareCompanion(RoomMessage.Spawn spawn)
    {
        var companions = _companionManager.Required;
        if (companions.GetBreedBy(spawn.Breed ?? "") is not { } breed)
        {
            return null;
        }

        // CompanionNetworkHusk reads this data as it wakes and copies the breed's model parts in
        // itself.
        CompanionData.PreInstantiate(companions.GenerateDataInstance(new CompanionModel(breed.Id, spawn.Skill ?? "")), spawnMesh: false);
        return TemplateHuskCompanion;
    }
}
