namespace Bramblemane.Game;

/// <summary>Tells of a newer version. When the server no longer talks to this one, there is no way past it.</summary>
public sealed class NewVersionAvailableWindow : Window
{
    [Required]
    [Authored]
    private Label? _body;

    [Required]
    [Authored]
    private LocalizationKey? _promptUpdateKey;

    [Required]
    [Authored]
    private LocalizationKey? _forceUpdateKey;

    [Required]
    [Authored]
    private SceneObject? _closeButton;

    /// <summary>Where the game is to be had; empty: the player got it from somebody and asks there.</summary>
    [Authored]
    private string _downloadPage = "";

    public void Setup(bool forceUpdate)
    {
        CanCloseWithBackButton = !forceUpdate;
        _closeButton!.ActiveSelf = !forceUpdate;
        _body!.Text = (forceUpdate ? _forceUpdateKey : _promptUpdateKey)!.Text;
    }

    public override void Initialize()
    {
    }

    /// <summary>A new version can only be put in place while no old one runs.</summary>
    public void OpenUpdateLink()
    {
        if (_downloadPage.Length > 0)
        {
            WebPage.Open(_downloadPage);
        }

        GameHost.Quit();
    }
}
