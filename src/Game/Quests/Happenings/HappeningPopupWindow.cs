namespace Bramblemane.Game;

/// <summary>Counts down the running happening. Graphs open it, with whatever its template says beside that.</summary>
public class HappeningPopupWindow : Window
{
    [Authored]
    [Required]
    private Label _timeleft = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        OnStep();
    }

    protected override void OnStep() =>
        _timeleft.Text = _happeningManager.ActiveHappening is null ? "" : _happeningManager.TimeLeftActiveHappeningAsString();
}
