namespace Bramblemane.Game;

/// <summary>A notice that closes by itself after a few seconds. It can be skipped at any time, and then earns nothing.</summary>
public sealed class AdvertWindow : Window
{
    [Authored]
    [Required]
    private Label _notice = null!;

    [Authored]
    [Required]
    private ProgressBar _progress = null!;

    [Authored]
    private float _seconds = 6;

    public bool WasWatched => _progress.Value >= 1;

    public void Setup(string text) => _notice.Text = text;

    public override void Initialize() => CanCloseWithBackButton = true;

    protected override void OnStep()
    {
        _progress.Value += Clock.UnscaledDelta / _seconds;
        if (WasWatched)
        {
            Close();
        }
    }
}
