namespace Bramblemane.Game;

/// <summary>Shows this area's map and what the player has discovered of it.</summary>
public sealed class LevelMapManager : Component
{
    public bool IsOpen { get; private set; }
}
