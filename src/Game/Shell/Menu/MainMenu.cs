namespace Bramblemane.Game;

/// <summary>Puts the player's own horse behind the gate, and shows the latest news once.</summary>
public sealed class MainMenu : Component
{
    private const int MostNews = 3;

    /// <summary>The track of both timelines that moves the player's own animal.</summary>
    private const string GreeterTrack = "Greeter";

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    /// <summary>Stands at the gate until the player has a horse.</summary>
    [Required]
    [Authored]
    private SceneObject? _horseForTimeline;

    /// <summary>Makes room for the player's own alpaca.</summary>
    [Required]
    [Authored]
    private SceneObject? _alpacaForTimeline;

    [Required]
    [Authored]
    private TimelineDirector? _timelineDirector;

    /// <summary>Played in place of the director's own for a player who rides an alpaca.</summary>
    [Required]
    [Authored]
    private Timeline? _alpacaTimelineAsset;

    [Required]
    [Authored]
    private Template? _templateDisplayHorse;

    [Required]
    [Authored]
    [Opens<NewsWindow>]
    private WindowHandle? _windowNews;

    [Required]
    [Authored]
    private UpdatePrompt? _updatePrompt;

    /// <summary>For a player whose last place is not known.</summary>
    [Required]
    [Authored]
    private SceneAsset? _firstArea;

    /// <summary>Back to where the player was.</summary>
    private SceneAsset NextArea => _userManager.LocalUser.Areas.Latest ?? _firstArea!;

    public void PlayButtonPressed() => _sceneManager.SwitchTo(NextArea);

    protected override void OnWake()
    {
        this.Listen<Scenes.ChangedEvent>(OnScenesChanged);
        if (_userManager.LocalUser is { IsLoaded: true, Horses.Active: { } active })
        {
            ShowHorse(_horseManager.GenerateHorseDataInstance(active));
        }

        if (_backendManager.IsConnected)
        {
            _updatePrompt!.CheckForNewVersion();
            _backendManager.GetNews(OnNewsLoaded, MostNews);
        }
    }

    private void ShowHorse(HorseDataInstance horse)
    {
        var standIn = _horseForTimeline!;
        if (horse.Breed.SpeciesType == SpeciesType.Alpaca)
        {
            standIn = _alpacaForTimeline!;
            _timelineDirector!.Timeline = _alpacaTimelineAsset;
        }

        standIn.ActiveSelf = false;
        HorseData.PreInstantiate(horse, spawnHorseModel: true);
        var shown = _templateDisplayHorse!.Instantiate(standIn.Transform.Position, standIn.Transform.Rotation, standIn.Transform.Parent);
        _timelineDirector!.Bind(GreeterTrack, shown);
    }

    /// <summary>Remembered before it is shown: better missed than shown twice.</summary>
    private void OnNewsLoaded(bool success, IReadOnlyList<NewsItem>? news)
    {
        if (!this.IsAlive() || !success || news?.FirstOrDefault(NewsWindow.IsShown) is not { } latest
            || latest.NewsId == _userManager.LocalUser.Settings.LastNewsIdSeen)
        {
            return;
        }

        _userManager.LocalUser.Settings.SetLastNewsIdSeen(latest.NewsId);
        _sequenceManager.Enqueue(SequenceOrderType.HUD_Notification, step =>
        {
            var window = _uiManager.OpenWindow<NewsWindow>(_windowNews!, window => window.SetupNewsItems(news));
            window?.OnWindowClosed += _ => _sequenceManager.Finish(step);
        });
    }

    /// <summary>The next land is worked out while the player looks at the menu.</summary>
    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Complete
            && Assets.Find<SceneLayout>(NextArea.MainScene.SceneName)?.FindNames<Terrain>("landscape").FirstOrDefault() is { } land)
        {
            Terrain.PrepareAhead(Assets.Get<Landscape>(land));
        }
    }
}
