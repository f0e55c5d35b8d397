namespace Bramblemane.Game;

/// <summary>One line of the friends tab: a friend, a room or a member. Its object is named by the id of what it shows.</summary>
[OnRectangle]
public sealed class MultiplayerRow : Component
{
    [Required]
    public Label Name = null!;

    public Label? Status;

    public Image? Color;

    public Button? Button;
}
