/*
 * Counts down the life of a row, fades it out and reports the end through a callback, on which the
 * list removes and destroys it. The list sets a row up once, then calls CountDown in each step in
 * which it is visible. When Amount grows, the row bumps and a short life is lengthened. Leaving
 * and coming back share one tween, and its direction tells which of the two is going on.
 */
namespace Bramblemane.Game;

/// <summary>One row of the <see cref="PickedUpItemList"/>: a picture and how many. More of the same bumps it, and fetches it back if it was leaving.</summary>
[OnRectangle]
public sealed class PickedUpItemListItem : Component
{
    private const float FadeSeconds = 0.35f;
    private const float BumpSeconds = 0.25f;
    private const float BumpSize = 0.22f;
    private const float SpeedOfReturn = 2;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Required, Authored]
    private Image _image = null!;

    [Required, Authored]
    private Label _amountText = null!;

    /// <summary>What fades and is bumped.</summary>
    [Required, Authored]
    private CanvasGroup _card = null!;

    [Required, Authored]
    private Sprite _softCurrencySprite = null!;

    [Required, Authored]
    private Sprite _hardCurrencySprite = null!;

    /// <summary>Seconds for which it stays at least when its amount has grown.</summary>
    [Authored]
    private float _minLifetimeOnUpdate = 1;

    private Action<PickedUpItemListItem>? _onFinishedFadeout;
    private Tween? _fadeOut;
    private Tween? _bump;

    public AssetDBEntryAsset? Item { get; private set; }

    public CurrencyType CurrencyType { get; private set; }

    /// <summary>Seconds until it begins to fade.</summary>
    public float LifeTimeLeft { get; private set; }

    /// <summary>
    /// False while the fade runs backwards, so a row that is coming back counts down again.
    /// </summary>
    public bool IsFadingOut => _fadeOut is { IsPlaying: true, IsBackwards: false };

    public int Amount
    {
        get;
        set
        {
            // The first amount, set from 0 during setup, only writes the text. Later ones bump
            // too: adding 3 to a row of 2 calls OnAmountUpdated, then shows +5.
            if (field != 0)
            {
                OnAmountUpdated();
            }

            _amountText.Text = $"+{value}";
            field = value;
        }
    }

    public void SetupItem(AssetDBEntryAsset item, int amount, float endTime, Action<PickedUpItemListItem> onFinishFadeout)
    {
        Item = item;
        Setup(CurrencyType.None, _objectScreenshotterManager.GetSprite(item), amount, endTime, onFinishFadeout);
    }

    public void SetupCurrency(CurrencyType currencyType, int amount, float endTime, Action<PickedUpItemListItem> onFinishFadeout) =>
        Setup(currencyType, currencyType == CurrencyType.Soft ? _softCurrencySprite : _hardCurrencySprite, amount, endTime, onFinishFadeout);

    public void CountDown(float seconds)
    {
        if (IsFadingOut)
        {
            return;
        }

        LifeTimeLeft -= seconds;
        if (LifeTimeLeft < 0)
        {
            // Starts from the present alpha, so a row caught half way back does not jump to full
            // view first.
            _fadeOut = Tweens.Count(this, _card.Alpha, 0, FadeSeconds, alpha => _card.Alpha = alpha).OnComplete(OnFinishedFadeTween);
        }
    }

    private void Setup(CurrencyType currencyType, Sprite? sprite, int amount, float lifeTimeDuration, Action<PickedUpItemListItem> onFinishFadeout)
    {
        Amount = amount;
        CurrencyType = currencyType;
        _image.Sprite = sprite;
        _onFinishedFadeout = onFinishFadeout;
        LifeTimeLeft = lifeTimeDuration;
    }

    private void OnAmountUpdated()
    {
        // Two bumps at once would both write the scale of the card.
        _bump?.Stop();
        _bump = Tweens.Count(this, 1 + BumpSize, 1, BumpSeconds, size => _card.Transform.LocalScale = new Vector3(size));
        // A leaving row has less than 0 seconds left; unless this is raised, the next CountDown
        // would start another fade at once.
        LifeTimeLeft = Math.Max(LifeTimeLeft, _minLifetimeOnUpdate);
        if (IsFadingOut)
        {
            // At double speed even a nearly vanished row is back within 0.35 / 2 = 0.175 seconds.
            _fadeOut!.TimeScale = SpeedOfReturn;
            _fadeOut.PlayBackwards();
        }
    }

    private void OnFinishedFadeTween()
    {
        // A fade that ran backwards ends with the row in view, so only one that ran forwards may
        // hand the row over for removal.
        if (_fadeOut is { IsBackwards: false })
        {
            _onFinishedFadeout?.Invoke(this);
        }
    }
}
