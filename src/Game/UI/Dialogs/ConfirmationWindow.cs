namespace Bramblemane.Game;

/// <summary>Asks the player to confirm something; its opener reads <see cref="Confirmed"/> when it closes.</summary>
public sealed class ConfirmationWindow : Window
{
    [Required]
    public Label Header = null!;

    [Required]
    public Label Body = null!;

    public bool Confirmed { get; private set; }

    public void Setup(string header, string body)
    {
        Header.ShowText(header);
        Body.ShowText(body);
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    public void SelectConfirm()
    {
        Confirmed = true;
        Close();
    }

    public void SelectCancel() => Close();
}
