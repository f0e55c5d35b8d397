namespace Bramblemane.Game;

/// <summary>Fills a bar as loading goes on. It eases towards what was announced, so that even a long wait moves.</summary>
public sealed class LoadingScreen : Component
{
    private const float LeastShown = 0.1f;
    private const float ShareOfWayInSecond = 2.7f;
    private const long TicksPerTip = 20 * TimeSpan.TicksPerSecond;

    [Required]
    [Authored]
    private ProgressBar? _bar;

    [Required]
    [Authored]
    private Label? _tip;

    /// <summary>One of them is there to read meanwhile. It follows the clock, so that screens in quick succession show the same.</summary>
    [Required]
    [Authored]
    private LocalizationKey[] _tips = [];

    private float _percent;

    protected override void OnEnable()
    {
        _bar!.Value = LeastShown;
        _tip!.Text = _tips[Clock.UtcNow.Ticks / TicksPerTip % _tips.Length].Text;
        this.ListenWhileEnabled<Scenes.LoadingPercentEvent>(OnLoadingPercentEvent);
    }

    /// <summary>In real time: an area may be left while the game is paused.</summary>
    protected override void OnStep()
    {
        var wanted = LeastShown + ((1 - LeastShown) * _percent);
        _bar!.Value += (wanted - _bar.Value) * Math.Clamp(ShareOfWayInSecond * Clock.UnscaledDelta, 0, 1);
    }

    private void OnLoadingPercentEvent(Scenes.LoadingPercentEvent loading) => _percent = loading.Percent;
}
