/*
 * Fills a header and a body from localized patterns; Confirm only closes the windows and starts no
 * trip itself.
 */
namespace Bramblemane.Game;

/// <summary>Asks whether an animal should go on a trip.</summary>
public sealed class ForageConfirmWindow : Window
{
    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    private Label _headerText = null!;

    [Authored]
    [Required]
    private Label _bodyText = null!;

    [Authored]
    [Required]
    private LocalizationKey _headerKey = null!;

    [Authored]
    [Required]
    private LocalizationKey _bodyKey = null!;

    /// <summary>
    /// The header's pattern receives the animal alone, the body's receives animal, scene and time
    /// in that order, so translations have to number their places to match.
    /// </summary>
    public void Setup(string animalText, string sceneText, string timeText) =>
        (_headerText.Text, _bodyText.Text) = (_headerKey.Format(animalText), _bodyKey.Format(animalText, sceneText, timeText));

    public override void Initialize() => CanCloseWithBackButton = true;

    public void Confirm() => _uiManager.CloseAllWindows();
}
