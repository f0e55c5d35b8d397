namespace Bramblemane.Game;

/// <summary>Puts the player's own horse behind the gate, and shows the latest news once.</summary>
public sealed class MainMenu : Component
{
    private const int MostNews = 3;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Required]
    [Authored]
    private WindowHandle? _windowNews;

    [Required]
    [Authored]
    private UpdatePrompt? _updatePrompt;

    protected override void OnWake()
    {
        this.Inject();
        if (_backendManager.IsConnected)
        {
            _updatePrompt!.CheckForNewVersion();
            _backendManager.GetNews(OnNewsLoaded, MostNews);
        }
    }

    /// <summary>Remembered before it is shown: better missed than shown twice.</summary>
    private void OnNewsLoaded(bool success, IReadOnlyList<NewsItem>? news)
    {
        if (!this.IsAlive() || !success || news is not [var latest, ..] || latest.NewsId == _userManager.LocalUser.Settings.LastNewsIdSeen)
        {
            return;
        }

        _userManager.LocalUser.Settings.SetLastNewsIdSeen(latest.NewsId);
        _sequenceManager.Enqueue(SequenceOrderType.HUD_Notification, step =>
        {
            var window = _uiManager.OpenWindow<NewsWindow>(_windowNews!, window => window?.SetupNewsItems(news));
            window?.OnWindowClosed += _ => _sequenceManager.Finish(step);
        });
    }
}
