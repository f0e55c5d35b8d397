namespace Bramblemane.Game;

/// <summary>Shows a text that can change without a new version of the game.</summary>
public sealed class CDNTextWindow : ReadingWindow
{
    private const string Folder = "downloads";

    [Inject]
    private CDNManager _cdnManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private ContentType _contentType;

    public enum ContentType
    {
        Undefined,
        Credits,
        PrivacyPolicy,
        FAQ,
    }

    protected override IEnumerable<Label> Texts => [_body!];

    public override void Initialize()
    {
        base.Initialize();
        var file = _contentType switch
        {
            ContentType.Credits => "credits",
            ContentType.PrivacyPolicy => "privacypolicy",
            ContentType.FAQ => "faq",
            _ => "",
        };
        if (file.Length == 0)
        {
            Log.E("Invalid Content Type");
            return;
        }

        LoadText(file);
    }

    /// <summary>Who plays for the first time reads the privacy policy before any login: the game brings its texts along.</summary>
    private void LoadText(string file)
    {
        if (!_backendManager.IsConnected)
        {
            Show(null);
            return;
        }

        _body.SceneObject.ActiveSelf = false;
        _cdnManager.LoadText(file + ".txt", (_, text) => Show(text));

        void Show(string? text)
        {
            if (this.IsAlive())
            {
                _body.Text = TextSource.Translate(text ?? Assets.ReadText(Path.Combine(Folder, file)) ?? "ERROR");
                _body.SceneObject.ActiveSelf = true;
            }
        }
    }
}
