/*
 * Gives the base class the player's object as root; without a player Has is false, while reading
 * SceneObject throws Missing.
 */
namespace Bramblemane.Game;

/// <summary>The player's rider.</summary>
public sealed class SceneObjectPlayerNode : SceneObjectLookupNode
{
    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() => Player?.SceneObject;

    protected override NodeException Missing() => NodeError("Player is not set.");

    protected override NodeException MissingBelow() => NodeError("Subpath on Player is not set:", Subpath);
}
