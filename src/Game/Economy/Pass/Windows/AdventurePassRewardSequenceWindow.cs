/*
 * Fades in while a reward sequence takes over the input and, at its end, the closing of the
 * window. Whoever opens the window then calls AddGifts to fill the sequence.
 */
namespace Bramblemane.Game;

/// <summary>Presents what was claimed of a season as a gift to unwrap.</summary>
public sealed class AdventurePassRewardSequenceWindow : Window
{
    [Authored]
    [Required]
    private UIItemRewardSequence _rewardSequence = null!;

    [Authored]
    [Required]
    private CanvasGroup _canvasGroup = null!;

    [Authored]
    private float _windowFadeInTime = 0.3f;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    private bool _fadeInFinished;

    public override void Initialize()
    {
        // The back button acts as a tap on the sequence instead of closing the window.
        CanCloseWithBackButtonAction = _rewardSequence.OnTap;
        // The assignment among the arguments makes the window transparent at once and also passes
        // 0 as the starting value.
        Tweens.Count(this, _canvasGroup.Alpha = 0, 1, _windowFadeInTime, alpha => _canvasGroup.Alpha = alpha).OnComplete(() => _fadeInFinished = true);
        // The flag goes in as a function, so the sequence can read its present value and not the
        // false it holds now.
        _rewardSequence.Setup(() => _fadeInFinished, null, Close);
    }

    public void AddGifts(IEnumerable<AdventurePass.BundledItem> items, int hard, int soft)
    {
        foreach (var (item, count) in items)
        {
            _rewardSequence.CreateItem(_objectScreenshotterManager.GetSprite(item), count);
        }

        // An amount of zero gets no gift of its own; the same goes for soft currency below.
        if (hard > 0)
        {
            _rewardSequence.CreateCurrencyItem(isHardCurrency: true, hard);
        }

        if (soft > 0)
        {
            _rewardSequence.CreateCurrencyItem(isHardCurrency: false, soft);
        }
    }
}
