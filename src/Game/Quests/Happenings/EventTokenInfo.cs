namespace Bramblemane.Game;

/// <summary>Tells how many of a happening's tokens the player has found, and how many are left to spend.</summary>
[OnRectangle]
public sealed class EventTokenInfo : Component
{
    [Authored]
    [Required]
    private Image _eventTokenImage = null!;

    [Authored]
    [Required]
    private Label _pickedAmount = null!;

    [Authored]
    [Required]
    private Label _heldAmount = null!;

    [Inject]
    private UserManager _userManager = null!;

    public void Show(AssetDBEntryAsset token, int collectedTokens)
    {
        SceneObject.ActiveSelf = true;
        _eventTokenImage.ShowPictureOf(token);
        _pickedAmount.Text = $"{collectedTokens}";
        _heldAmount.Text = $"{_userManager.LocalUser.Currency.Event}";
    }
}
