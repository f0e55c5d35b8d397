namespace Bramblemane.Game;

/// <summary>Leads from the map of the overworld back into the area the player is in.</summary>
public sealed class HUDOverworldCloseButton : HUDComponent
{
    private static readonly Injected<SceneManager> SceneManager = new();

    public void OnClick() => SceneManager.Required.HideOverWorldMap();
}
