namespace Bramblemane.Game;

/// <summary>Tells the components beside it which grid they go by.</summary>
public sealed class ExpansionGrid : Component
{
    [Authored]
    [Required]
    public GridData GridData { get; private set; } = null!;
}
