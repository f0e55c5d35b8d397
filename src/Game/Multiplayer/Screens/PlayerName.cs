/*
 * Shows the full name from the local user's profile and opens the naming window to change it. The
 * choice is read from that window when it closes, turned into list indexes, stored in the profile
 * and shown again.
 */
namespace Bramblemane.Game;

/// <summary>Shows the name that friends know the player by, and lets the player choose another.</summary>
public sealed class PlayerName : Component
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored, Required, Opens<NamingWindow>]
    private WindowHandle _handleNamingWindow = null!;

    [Authored, Required]
    private Label _playerText = null!;

    public void RenameWindow() => _uiManager.OpenWindow<NamingWindow>(_handleNamingWindow, window =>
    {
        window.CloseButtonVisibility(true);
        window.OnWindowClosed += _ => Rename(window);
    });

    protected override void OnStart()
    {
        _playerText.Text = _userManager.LocalUser.Profile.FullName;
    }

    private void Rename(NamingWindow window)
    {
        // Going back keeps the old name, and this component may be gone before the window closes.
        if (window.DidPressBack || !this.IsAlive())
        {
            return;
        }

        var (names, profile) = (PlayerNames.Get(), _userManager.LocalUser.Profile);
        profile.SetName(
            names.GetUnsortedIndexFirstName(window.FirstName),
            names.GetUnsortedIndexLastName1(window.LastName1),
            names.GetUnsortedIndexLastName2(window.LastName2));
        // Written again by hand, because OnStart reads the profile only once.
        _playerText.Text = profile.FullName;
    }
}
