/*
 * Supplies the horse's part of a scene object lookup: the root is the scene object of the horse
 * that FindHorse gives for the role, or null without one, and both errors name that role.
 */
namespace Bramblemane.Game;

/// <summary>The horse that plays a certain role at the moment.</summary>
public sealed class SceneObjectHorseNode : SceneObjectLookupNode
{
    public NodeHorseHelper.HorseType Horse;

    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() => NodeHorseHelper.FindHorse(Horse)?.SceneObject;

    protected override NodeException Missing() => NodeError("Horse is not set with type:", Horse);

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "with type:", Horse);
}
