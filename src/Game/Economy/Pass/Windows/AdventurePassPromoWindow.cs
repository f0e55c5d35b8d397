namespace Bramblemane.Game;

/// <summary>Announces a new season and leads to its board.</summary>
public sealed class AdventurePassPromoWindow : Window
{
    [Authored]
    [Required]
    private WindowHandle _windowToOpen = null!;

    [Authored]
    [Required]
    private Image _image = null!;

    [Authored]
    [Required]
    private Label _titleText = null!;

    [Authored]
    [Required]
    private Label _descriptionText = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        var pass = _adventurePassManager.Pass;
        (_titleText.Text, _descriptionText.Text) = (pass.Title, pass.Description);
        _image.LoadImage(pass.Thumbnail);
    }

    /// <summary>The board opens first, or the next modal step would take the free screen.</summary>
    public void OnClick()
    {
        _uiManager.OpenWindow(_windowToOpen);
        Close();
    }
}
