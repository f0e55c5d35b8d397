namespace Bramblemane.Game;

/// <summary>A whole number handed in by whoever runs the graph; 0 when nobody did.</summary>
public sealed class IntOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public int Value => FindOverride(OverrideId, static overrides => overrides.Ints);
}
