namespace Bramblemane.Game;

/// <summary>A number handed in by whoever runs the graph; 0 when nobody did.</summary>
public sealed class FloatOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public float Value => FindOverride(OverrideId, static overrides => overrides.Floats);
}
