namespace Bramblemane.Game;

/// <summary>A yes or no handed in by whoever runs the graph; no when nobody did.</summary>
public sealed class BoolOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public bool Value => FindOverride(OverrideId, static overrides => overrides.Bools);
}
