namespace Bramblemane.Game;

/// <summary>Tells what is to be done in a place that the map marks.</summary>
public sealed class QuestTaskAreaWindow : Window
{
    [Authored]
    [Required]
    private Label _text = null!;

    public void Setup(string body) => _text.Text = body;

    public override void Initialize() => CanCloseWithBackButton = true;

    public void GoBack() => Close();
}
