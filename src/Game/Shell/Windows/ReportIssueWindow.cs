/*
 * Checks a player's mail address and message, then sends both to the backend as a report ticket.
 * Both fields are checked and coloured on each change and again on sending, and nothing is sent
 * unless both pass and the backend is connected. The answer arrives in a callback, which removes
 * the spinner and shows either thanks or an error. Only thanks lead on to closing this window;
 * after an error it stays open with the text still in it.
 */
namespace Bramblemane.Game;

/// <summary>Takes a message to those who make the game.</summary>
public sealed class ReportIssueWindow : Window
{
    private const string DefaultSubject = "From Game";
    private const string HelpWithFieldValueGame = "game";
    private const int MinimumFeedbackLength = 10;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Required]
    [Authored]
    private TextField _inputEmail = null!;

    [Required]
    [Authored]
    private TextField _inputFeedback = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaTitleGenericError = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaGenericError = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaTitleSuccess = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaSuccess = null!;

    [Required]
    [Authored]
    private LocalizationKey _locaButtonOk = null!;

    [Authored]
    private Rgba _textColorOk = Rgba.White;

    [Authored]
    private Rgba _textColorError = Rgba.Parse("FF0000");

    private string Email => _inputEmail.Text.Trim();

    private string Feedback => _inputFeedback.Text.Trim();

    private bool IsEmailValid => ValidateEmail.Validate(Email);

    /// <summary>
    /// Counted after trimming, so blanks at the ends do not help: "too short" has 9 characters and
    /// fails, "too short!" has 10 and passes.
    /// </summary>
    private bool IsFeedbackValid => Feedback.Length >= MinimumFeedbackLength;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _inputEmail.Changed.Add(_ => OnEmailChanged());
        _inputFeedback.Changed.Add(_ => OnFeedbackChanged());
    }

    public void ButtonSendInformation()
    {
        // Colours both fields even if the player has touched neither, so that the silent return
        // below still shows which one is at fault.
        OnEmailChanged();
        OnFeedbackChanged();
        if (!IsEmailValid || !IsFeedbackValid)
        {
            return;
        }

        // Checked before the spinner appears, because without a request no callback would come to
        // close it.
        if (!_backendManager.IsConnected)
        {
            ShowGenericError();
            return;
        }

        var spinner = _dialogueManager.ShowLoadingSpinner();
        _backendManager.CreateReportTicket(
            success =>
            {
                // Closed before the outcome is looked at, so the spinner goes away on success and
                // failure alike.
                spinner?.Close();
                OnAnswered(success);
            },
            Email,
            DefaultSubject,
            Feedback,
            HelpWithFieldValueGame);
    }

    private void OnAnswered(bool success)
    {
        if (success)
        {
            // This window closes only once the player dismisses the thanks, and by then it may be
            // gone already, hence the null check.
            _dialogueManager.ShowInformation(_locaTitleSuccess.Text, _locaSuccess.Text, _locaButtonOk.Text, () => this.OrNone()?.Close(), showBackground: true);
        }
        else
        {
            ShowGenericError();
        }
    }

    private void ShowGenericError() =>
        _dialogueManager.ShowInformation(_locaTitleGenericError.Text, _locaGenericError.Text, _locaButtonOk.Text, onClose: null, showBackground: true);

    private void OnEmailChanged() => Colour(_inputEmail, IsEmailValid);

    private void OnFeedbackChanged() => Colour(_inputFeedback, IsFeedbackValid);

    /// <summary>An empty field has only its hint to show that something is missing.</summary>
    private void Colour(TextField field, bool isValid)
    {
        var color = isValid ? _textColorOk : _textColorError;
        field.Label!.Color = color;
        // With an empty field the label has no text to colour, so the hint takes the same colour;
        // a field without a hint is skipped.
        field.Placeholder?.Get<Label>()?.Color = color;
    }
}
