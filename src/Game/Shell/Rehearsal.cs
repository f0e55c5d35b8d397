namespace Bramblemane.Game;

/// <summary>
/// Goes once, behind the loading screen, through what makes the first opening of a menu slower than the second: building its
/// templates, and the video driver's first blur and first portrait.
/// </summary>
public sealed class Rehearsal : Component
{
    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Sibling]
    private ObjectScreenshotterManager _screenshotter = null!;

    [Authored]
    [Required]
    private Template[] _templates = [];

    [Authored]
    [Required]
    private ActiveHorseScreenShotterAsset _portrait = null!;

    protected override void OnWake()
    {
        this.Listen<Scenes.ChangedEvent>(OnScenesChanged);
    }

    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Complete)
        {
            Display.Rehearse(OpenFirstMenu);
        }
    }

    private void OpenFirstMenu()
    {
        Array.ForEach(_templates, template => template.Prepare());
        using var frame = _cameraManager.GetFrame(shrink: 4);
        frame.Blur(passes: 1);
        if (_userManager.LocalUser.Horses.Active is not null)
        {
            _screenshotter.GetSprite(_portrait);
        }

        // Two garbage collections move what the area has just built out of the youngest generation. Otherwise this would happen,
        // and be felt, in the step in which the player opens the first menu.
        GC.Collect(1);
        GC.Collect(1);
    }
}
