/*
 * Turns the role chosen in Target into a scene object through the horse and companion helpers, and
 * looks up the id the player's animals have for it. FindRoot makes the choice, while Missing and
 * MissingBelow supply the errors for an empty role and an unset subpath. AnimalId starts from the
 * inherited SceneObject and handles horses and companions separately.
 */
namespace Bramblemane.Game;

/// <summary>The animal that plays a certain role at the moment.</summary>
public sealed class SceneObjectAnimalNode : SceneObjectLookupNode
{
    public Option Target;

    public enum Option
    {
        /// <summary>
        /// The default of an unset Target; FindRoot throws for it.
        /// </summary>
        Undefined,
        MountActive,
        MountTargetedWild,
        MountClosestWildBefriended,
        CompanionActive,
        CompanionTargetedWild,
        CompanionClosestWild,
    }

    [Output]
    public bool Has => FindSilently() is not null;

    [Output]
    public int AnimalId
    {
        get
        {
            var animal = SceneObject;
            if (animal.Get<Horse>() is { } horse)
            {
                var entry = horse.HorseData.Data?.Entry ?? throw NodeError("Horse did not have a HorseEntry and can therefore not have a AnimalId");
                // An entry without an id throws as well, so a reader never takes a default 0 for
                // an animal.
                return User.Animals.TryGetAnimalId(entry, out var horseId) ? horseId : throw NodeError("Could not get Animal Id from Horse Entry");
            }

            var companion = (animal.Get<CompanionData>() ?? throw NodeError("Not a valid Animal Id object")).Data?.Entry
                ?? throw NodeError("Critter did not have a CompanionEntry and can therefore not have a AnimalId");
            return User.Animals.TryGetAnimalId(companion, out var id) ? id : throw NodeError("Could not get Animal Id from Companion Entry");
        }
    }

    /// <summary>
    /// Null means that no animal plays the role now, unlike an invalid Target, which throws. Mounts
    /// come as a component and are unwrapped with ?. to keep that null.
    /// </summary>
    protected override SceneObject? FindRoot() => Target switch
    {
        Option.MountActive => NodeHorseHelper.FindHorse(NodeHorseHelper.HorseType.ActiveHorse)?.SceneObject,
        Option.MountTargetedWild => NodeHorseHelper.FindHorse(NodeHorseHelper.HorseType.TargetedWildHorse)?.SceneObject,
        Option.MountClosestWildBefriended => NodeHorseHelper.FindClosestWildBefriended()?.SceneObject,
        Option.CompanionActive => NodeCompanionHelper.FindCompanion(NodeCompanionHelper.CompanionType.ActiveCompanion),
        Option.CompanionTargetedWild => NodeCompanionHelper.FindCompanion(NodeCompanionHelper.CompanionType.TargetedWildCompanion),
        Option.CompanionClosestWild => NodeCompanionHelper.FindClosestWild(),
        _ => throw NodeError("Invalid target option", Target),
    };

    protected override NodeException Missing() => NodeError("Animal is not set with type", Target);

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "with type:", Target);
}
