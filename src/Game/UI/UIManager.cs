namespace Bramblemane.Game;

/// <summary>Knows what covers the world.</summary>
public sealed class UIManager : Component
{
    /// <summary>True while no window, map or cut-scene is open.</summary>
    public bool IsScreenFree { get; set; } = true;
}
