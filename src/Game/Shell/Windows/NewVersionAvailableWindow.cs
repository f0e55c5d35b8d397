namespace Bramblemane.Game;

/// <summary>Tells of a newer version. When the server no longer talks to this one, there is no way past it.</summary>
public sealed class NewVersionAvailableWindow : Window
{
    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private LocalizationKey _promptUpdateKey = null!;

    [Required]
    [Authored]
    private LocalizationKey _forceUpdateKey = null!;

    [Required]
    [Authored]
    private SceneObject _closeButton = null!;

    /// <summary>Where the game is to be had.</summary>
    [Required]
    [Authored]
    private string _downloadPage = "";

    public void Setup(bool forceUpdate)
    {
        CanCloseWithBackButton = !forceUpdate;
        _closeButton.ActiveSelf = !forceUpdate;
        _body.Text = (forceUpdate ? _forceUpdateKey : _promptUpdateKey)!.Text;
    }

    public override void Initialize()
    {
    }

    public void OpenUpdateLink() => WebPage.Open(_downloadPage);
}
