/*
 * Looks up the id among the scene object overrides and leaves the Subpath to the base class, which
 * throws Missing or MissingBelow when a step fails.
 */
namespace Bramblemane.Game;

/// <summary>The object that the graph was handed by its caller.</summary>
public sealed class SceneObjectOverrideNode : SceneObjectLookupNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    /// <summary>
    /// The id is tested first, so a missing one gives false without a lookup.
    /// </summary>
    [Output]
    public bool Has => OverrideId.Read() is not null && FindSilently() is not null;

    protected override SceneObject? FindRoot() => FindOverride(OverrideId.Read(), static overrides => overrides.SceneObjects).OrNone();

    protected override NodeException Missing() => NodeError("SceneObject with override id", OverrideId.Read()?.Name, "is not set.");

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "with override:", OverrideId.Read()?.Name);
}
