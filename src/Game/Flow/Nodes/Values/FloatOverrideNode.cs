namespace Bramblemane.Game;

/// <summary>A number that the graph was handed by its caller; 0 without one.</summary>
public sealed class FloatOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public float Value => FindOverride(OverrideId, static overrides => overrides.Floats);
}
