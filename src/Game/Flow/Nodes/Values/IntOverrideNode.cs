namespace Bramblemane.Game;

/// <summary>A whole number that the graph was handed by its caller; 0 without one.</summary>
public sealed class IntOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public int Value => FindOverride(OverrideId, static overrides => overrides.Ints);
}
