namespace Bramblemane.Game.DebugMenu;

/// <summary>Swaps the menu for the free camera.</summary>
public sealed class CameraControllerPage : Page
{
    [Authored]
    [Required]
    [Opens<CameraControllerWindow>]
    private WindowHandle _cameraControllerWindow = null!;

    public override string Title => "Camera Controller";

    /// <summary>A menu that remembered this page could never be opened again.</summary>
    public override void StartPage(int index) => Rebuild();

    protected override void Setup()
    {
        Core.Require<UIManager>().OpenWindow(_cameraControllerWindow);
        DebugManager.CloseAndResetDebugMenu();
    }
}
