namespace Bramblemane.Game;

/// <summary>Tells the player something until the player has read it.</summary>
public sealed class TextAndOkButtonWindow : Window
{
    [Required]
    public Label Header = null!;

    [Required]
    public Label Body = null!;

    public void Setup(string headerText, string bodyText)
    {
        Header.Text = headerText;
        Body.Text = bodyText;
    }

    public override void Initialize() => CanCloseWithBackButton = true;
}
