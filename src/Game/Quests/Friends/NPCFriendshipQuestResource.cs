/*
 * Fills one row with an item's picture, its name and the amount held against the amount wanted;
 * the frame that creates the row calls Setup once.
 */
namespace Bramblemane.Game;

/// <summary>One item of a friend's wish, and how much of it the player has.</summary>
[OnRectangle]
public sealed class NPCFriendshipQuestResource : Component
{
    [Authored]
    [Required]
    private Image _resourceImage = null!;

    [Authored]
    [Required]
    private Label _resourceText = null!;

    [Authored]
    [Required]
    private Label _amountText = null!;

    [Authored]
    private Rgba _availableColor;

    [Authored]
    private Rgba _unavailableColor;

    public void Setup(AssetDBEntryAsset resource, int amount, int requiredAmount)
    {
        _resourceImage.ShowPictureOf(resource);
        _resourceText.Text = resource.HumanName;
        _amountText.Text = $"{amount}/{requiredAmount}";
        // Having just enough counts as available: 3/3 takes _availableColor, 2/3 the other.
        _amountText.Color = amount < requiredAmount ? _unavailableColor : _availableColor;
    }
}
