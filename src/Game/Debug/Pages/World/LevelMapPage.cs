/*
 * Setup offers one button, which clears the fog through the LevelMapManager.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Reveals the whole map of this area.</summary>
public sealed class LevelMapPage : Page
{
    private readonly Injected<LevelMapManager> _levelMapManager = new();

    public override string Title => "Level Map";

    public void ClearMap() => _levelMapManager.Required.EditorClearFog();

    /// <summary>
    /// The pattern is false both without a manager and with one that has no map.
    /// </summary>
    protected override void Setup() => Rows.Add("Fog on the map").Button("Clear", ClearMap, _levelMapManager.Get is { HasMap: true });
}
