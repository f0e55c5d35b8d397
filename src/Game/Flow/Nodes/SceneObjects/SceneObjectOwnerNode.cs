/*
 * Takes the owner from the current flow state as the root, from which the base class follows the
 * Subpath or throws.
 */
namespace Bramblemane.Game;

/// <summary>The object that the graph runs on.</summary>
public sealed class SceneObjectOwnerNode : SceneObjectLookupNode
{
    protected override SceneObject? FindRoot() => GetFlowState().Owner;

    protected override NodeException Missing() => NodeError("Owner is not set.");

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "on Owner:", FindRoot());
}
