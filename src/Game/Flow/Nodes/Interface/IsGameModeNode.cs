namespace Bramblemane.Game;

/// <summary>Whether nothing covers the world: no window, map or cutscene.</summary>
public sealed class IsGameModeNode : FlowBaseNode
{
    private readonly Injected<UIManager> _uiManager = new();

    [Output]
    public bool IsTrue => _uiManager.Required.IsScreenFree;

    [Output]
    public bool IsFalse => !IsTrue;
}
