/*
 * Hides or shows the interface, either as a whole or just the main HUD's canvas. The methods are
 * static and look up their targets at each call, so they hold no state; what is visible now
 * decides what happens next.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Clears the screen for pictures.</summary>
public class UIDebugPage : Page
{
    public override string Title => "UI";

    private static UIManager UIManager => Core.Require<UIManager>();

    public static void ToggleUIOnOff()
    {
        // Read before anything changes and then applied to everything below, so parts that had got
        // out of step agree again.
        var isShown = !UIManager.IsAnyHudShowing();
        if (isShown)
        {
            UIManager.ShowAllHUDs();
        }
        else
        {
            UIManager.HideAllHUDs(instantTransition: true);
        }

        foreach (var canvas in SceneLoader.FindAll<Canvas>(inactiveToo: true).Where(canvas => canvas.SceneObject.Name == "Direction Pad"))
        {
            canvas.Enabled = isShown;
        }

        // Inactive objects must be included, since hiding deactivates these and they could not be
        // found again to be shown.
        foreach (var indicators in SceneLoader.FindAll<WhereIndicators>(inactiveToo: true))
        {
            indicators.SceneObject.ActiveSelf = isShown;
        }
    }

    public static void ToggleMainHudOnOff()
    {
        // Flips the canvas alone and does nothing if there is no main HUD or it has no canvas.
        if (SceneLoader.FindAll<MainHUD>(inactiveToo: true).FirstOrDefault()?.Get<Canvas>() is { } canvas)
        {
            canvas.Enabled = !canvas.Enabled;
        }
    }

    protected override void Setup() => Rows.Add("Hide or show").Button("All interface", ToggleUIOnOff).Button("Main HUD", ToggleMainHudOnOff);
}
