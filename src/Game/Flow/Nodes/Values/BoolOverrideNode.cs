namespace Bramblemane.Game;

/// <summary>A yes or no that the graph was handed by its caller; no without one.</summary>
public sealed class BoolOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public bool Value => FindOverride(OverrideId, static overrides => overrides.Bools);
}
