/*
 * Builds companion objects from a CompanionDataInstance, as wild critters or as pets that follow
 * an owner. Both ways hand the instance to CompanionData.PreInstantiate first and then instantiate
 * a template, whose CompanionData takes it up on waking. SpawnActiveCompanion starts from the
 * user's chosen entry, has CompanionManager resolve it, makes the pet and announces it by two
 * events.
 */
namespace Bramblemane.Game;

/// <summary>Makes the companions that stand in the world.</summary>
public sealed class CompanionFactoryManager : Component
{
    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private Template _templateWildCritter = null!;

    public WildCritter CreateWildCritter(CompanionDataInstance instance, Vector3 position, Quaternion rotation)
    {
        // Must directly precede the instantiation: OnWake uses up the pending instance, and
        // without one it logs an error and leaves Data null.
        CompanionData.PreInstantiate(instance, spawnMesh: true);
        var critter = _templateWildCritter.Instantiate(position, rotation);
        critter.Name = $"Critter [{instance.Breed.HumanName}][{instance.Skill.LocalizedName}]";
        return critter.Require<WildCritter>();
    }

    /// <summary>Without a position it appears beside its owner.</summary>
    public static BasePet CreateTameCritter(CompanionDataInstance instance, SceneObject owner, Vector3 position, Quaternion rotation)
    {
        // The zero vector means "no position", and then the given rotation is replaced too.
        if (position == Vector3.Zero)
        {
            (position, rotation) = BasePet.FindPlaceBeside(owner);
        }

        CompanionData.PreInstantiate(instance, spawnMesh: false);
        var pet = instance.Breed.CompanionTemplate!.Instantiate(position, rotation).Require<BasePet>();
        pet.SceneObject.Name = $"Companion [{instance.Breed.HumanName}][{instance.Skill.LocalizedName}]";
        pet.Initialize(owner, pet.Require<CompanionData>());
        return pet;
    }

    /// <summary>Brings the player's companion in place of the one that walks along; null when the player has chosen none.</summary>
    public BasePet? SpawnActiveCompanion() => SpawnActiveCompanion(Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// Null also while the level has no player; then neither event is raised.
    /// </summary>
    public BasePet? SpawnActiveCompanion(Vector3 position, Quaternion rotation)
    {
        if (_userManager.LocalUser.Companions.Active is not { } entry || _gameLevel.Player is not { } player)
        {
            return null;
        }

        var pet = CreateTameCritter(_companionManager.GenerateDataInstance(entry), player.SceneObject, position, rotation);
        EventManager<Companion.ChangedEvent>.Invoke(new(pet));
        EventManager<Animal.ActiveChangedEvent>.Invoke(new(pet.SceneObject));
        return pet;
    }
}
