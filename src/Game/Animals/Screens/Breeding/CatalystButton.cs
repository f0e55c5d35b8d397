/*
 * Opens the catalyst list and takes over its result when the list closes, showing the item's name
 * and picture in place of the default icon.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player choose the item that a foal costs, and shows the chosen one.</summary>
public sealed class CatalystButton : BreedingButton
{
    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    [Opens<BreedingCatalystWindow>]
    private WindowHandle _windowHandle = null!;

    [Authored]
    [Required]
    private Image _picture = null!;

    [Authored]
    [Required]
    private Label _nameText = null!;

    /// <summary>
    /// Only a choice: the item stays with the player until BreedingParentsWindow takes it in
    /// MakeFoal.
    /// </summary>
    public AssetDBEntryAsset? SelectedCatalyst { get; private set; }

    public void Select()
    {
        var list = _uiManager.OpenWindow<BreedingCatalystWindow>(_windowHandle);
        list.OnWindowClosed += _ => Choose(list.Catalyst);
    }

    private void Choose(AssetDBEntryAsset? catalyst)
    {
        // Closing the list without a choice leaves an earlier one in place.
        if (catalyst is null)
        {
            return;
        }

        HideDefaultIcon();
        SelectedCatalyst = catalyst;
        _nameText.Text = catalyst.HumanName;
        _picture.ShowPictureOf(catalyst);
    }
}
