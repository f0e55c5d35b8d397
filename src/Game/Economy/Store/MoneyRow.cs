namespace Bramblemane.Game;

/// <summary>Shows the gems and coins that something brings. An amount of 0 is left out, and with both the whole row.</summary>
[OnRectangle]
public sealed class MoneyRow : Component
{
    /// <summary>Each stands below an object that also holds its icon.</summary>
    [Authored]
    [Required]
    private Label _hardText = null!;

    [Authored]
    [Required]
    private Label _softText = null!;

    public void SetCurrency(int hard, int soft)
    {
        SceneObject.ActiveSelf = hard != 0 || soft != 0;
        Show(_hardText, hard);
        Show(_softText, soft);
    }

    private static void Show(Label label, int amount)
    {
        label.Text = $"{amount}";
        label.Transform.Parent!.SceneObject.ActiveSelf = amount != 0;
    }
}
