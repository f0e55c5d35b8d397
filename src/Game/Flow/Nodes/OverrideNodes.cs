namespace Bramblemane.Game;

/// <summary>A yes or no handed in by whoever runs the graph; no when nobody did.</summary>
public sealed class BoolOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public bool Value => FindOverride(OverrideId, static overrides => overrides.Bools);
}

/// <summary>A whole number handed in by whoever runs the graph; 0 when nobody did.</summary>
public sealed class IntOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public int Value => FindOverride(OverrideId, static overrides => overrides.Ints);
}

/// <summary>A number handed in by whoever runs the graph; 0 when nobody did.</summary>
public sealed class FloatOverrideNode : FlowBaseNode
{
    [Required]
    public FlowOverrideId? OverrideId;

    [Output]
    public float Value => FindOverride(OverrideId, static overrides => overrides.Floats);
}
