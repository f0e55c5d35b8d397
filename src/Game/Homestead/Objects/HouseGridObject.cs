namespace Bramblemane.Game;

/// <summary>The house on a grid. It is never moved, only swapped for another.</summary>
public sealed class HouseGridObject : GridObject
{
    /// <summary>Stands at the door and looks in.</summary>
    [Authored]
    [Required]
    public Transform Entrance { get; private set; } = null!;
}
