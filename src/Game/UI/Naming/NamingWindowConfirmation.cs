/*
 * Shows the name given to Setup and closes on either answer; NamingWindow reads Confirmed once it
 * has closed.
 */
namespace Bramblemane.Game;

/// <summary>Repeats the chosen name in full before it is given.</summary>
public sealed class NamingWindowConfirmation : Window
{
    [Required]
    [Authored]
    private Label _textFullName = null!;

    [Required]
    [Authored]
    private SceneObject _background = null!;

    public bool Confirmed { get; private set; }

    public void Setup(string fullName) => _textFullName.Text = fullName;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _background.Transform.BounceIn();
    }

    public void SelectRed() => Close();

    public void SelectGreen()
    {
        // Must precede Close, as the opener's handler reads it on closing; other ways out leave it
        // false.
        Confirmed = true;
        Close();
    }
}
