namespace Bramblemane.Game;

/// <summary>Shows the code that friends type to add the player.</summary>
public sealed class YourFriendCodeWindow : FriendCodeWindow
{
    [Authored, Required, Opens<AddFriendWindow>]
    private WindowHandle _addFriendWindow = null!;

    [Authored, Required]
    private Label _textYourCode = null!;

    [Authored, Required]
    private LocalizationKey _locaYourCode = null!;

    [Authored, Required]
    private LocalizationKey _locaErrorCouldNotGetCode = null!;

    public void ButtonAddFriend() => TurnTo(_addFriendWindow);

    public void ButtonMultiplayerTutorial() => OpenTutorial();

    /// <summary>A step after the opening, so that the spinner lies above this window.</summary>
    protected override void OnStart()
    {
        if (!BackendManager.IsConnected)
        {
            _textYourCode.Text = "<<Not Connected>>";
            return;
        }

        var spinner = DialogueManager.ShowLoadingSpinner();
        BackendManager.GetInviteCode((_, code) =>
        {
            spinner.OrNone()?.Close();
            _textYourCode.OrNone()?.Text = code is null ? _locaErrorCouldNotGetCode.Text : _locaYourCode.Format(code);
        });
    }
}
