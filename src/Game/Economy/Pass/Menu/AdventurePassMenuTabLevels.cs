/*
 * Builds one element per level in OnStart and afterwards only updates them. A press on a reward
 * comes back through UnlockReward to the manager, and its answer leads to UpdateAllInfo and the
 * window of gifts. Purchases open their own windows and refresh the strip when these close.
 * Positions can be measured only after the layout has run, so scrolling and the bar wait one
 * frame, and from then on OnStep moves the bar and the final reward box. A season must be running
 * before this starts, because OnStart reads Pass.
 */
namespace Bramblemane.Game;

/// <summary>The season's levels in a strip, each with its two rewards, along a bar that shows how far the player has come.</summary>
[OnRectangle]
public sealed class AdventurePassMenuTabLevels : Component
{
    /// <summary>Room that is left beside the level which the strip is moved to.</summary>
    private const float Margin = 68;
    private const float SecondsToLastLevel = 0.3f;

    /// <summary>
    /// The place in the list is the level's index; the states, the scrolling and the bar rely on
    /// that.
    /// </summary>
    private readonly List<AdventurePassLevelElement> _levelElements = [];

    [Authored]
    [Required]
    private ScrollView _scrollView = null!;

    [Authored]
    [Required]
    private Template _levelElementTemplate = null!;

    [Authored]
    [Required]
    [Opens<AdventurePassSubscriptionBuyWindow>]
    private WindowHandle _premiumPurchaseHandle = null!;

    [Authored]
    [Required]
    private WindowHandle _levelPurchaseHandle = null!;

    [Authored]
    [Required]
    [Opens<AdventurePassRewardSequenceWindow>]
    private WindowHandle _rewardSequenceHandle = null!;

    [Authored]
    [Required]
    private WindowHandle _itemDescriptionHandle = null!;

    [Authored]
    [Required]
    private SceneObject _premiumButton = null!;

    [Authored]
    [Required]
    private Label _premiumPriceText = null!;

    [Authored]
    [Required]
    private Image _seasonImage = null!;

    [Authored]
    [Required]
    private ProgressBar _progressBar = null!;

    [Authored]
    [Required]
    private RectTransform _levelMarker = null!;

    /// <summary>Shows the last premium reward while its level is out of view.</summary>
    [Authored]
    [Required]
    private SceneObject _finalRewardBox = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _finalRewardRenderer = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    /// <summary>
    /// Until this is set, OnStep leaves the bar alone, since the elements have no settled places to
    /// measure.
    /// </summary>
    private bool _isLaidOut;

    private RectTransform Strip => _scrollView.Content!;

    public void UpdateAllInfo()
    {
        foreach (var (index, element) in _levelElements.Index())
        {
            element.UpdateState(_adventurePassManager.GetLevelState(index));
        }

        // The button is hidden both for owners of the premium track and when there is no product
        // to sell.
        var product = _adventurePassManager.HasPremium ? null : _iapManager.AdventurePassItem;
        _premiumButton.ActiveSelf = product is not null;
        _premiumPriceText.Text = product is null ? "" : _iapManager.GetLocalizedPrice(product);
    }

    public void UnlockReward(int index, bool isFree)
    {
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _adventurePassManager.UnlockReward(index, isFree, success =>
        {
            // Closed before the check below, so the spinner also goes away when the tab was
            // destroyed while the server was answering.
            spinner?.Close();
            if (!this.IsAlive())
            {
                return;
            }

            // Refreshed after a failure too, so the buttons show what the manager now knows.
            UpdateAllInfo();
            if (success)
            {
                var reward = _adventurePassManager.Pass.GetLevel(index).Reward(isFree);
                _uiManager.OpenWindow<AdventurePassRewardSequenceWindow>(_rewardSequenceHandle).AddGifts(reward.Items, reward.Hard, reward.Soft);
            }
        });
    }

    public void OpenPremiumPurchase()
    {
        var buying = _uiManager.OpenWindow<AdventurePassSubscriptionBuyWindow>(
            _premiumPurchaseHandle, window => window.Setup(_iapManager.AdventurePassItem!, _adventurePassManager.Pass));
        // Waits for the window to close, then looks at BuySuccess; a purchase that was called off
        // changes nothing.
        buying.OnWindowClosed += _ =>
        {
            if (buying.BuySuccess)
            {
                UpdateAllInfo();
                (_uiManager.GetWindow(_itemDescriptionHandle) as ItemAndDescriptionWindow)?.DisablePremiumButton();
            }
        };
    }

    /// <summary>
    /// Refreshes whether or not levels were bought, as the window's result isn't asked for.
    /// </summary>
    public void OpenLevelPurchase() => _uiManager.OpenWindow(_levelPurchaseHandle)!.OnWindowClosed += _ => UpdateAllInfo();

    public void ScrollToFinalReward()
    {
        // The view is switched off during the move so that dragging can't work against it, and on
        // again when the move completes.
        _scrollView.Enabled = false;
        Tweens.Move(this, () => _scrollView.NormalizedPosition, position => _scrollView.NormalizedPosition = position, Vector2.One, SecondsToLastLevel)
            .Unscaled().OnComplete(() => _scrollView.Enabled = true);
    }

    protected override void OnStart()
    {
        var pass = _adventurePassManager.Pass;
        for (var index = 0; index < pass.NumLevels; index++)
        {
            var element = _levelElementTemplate.Instantiate(Strip).Require<AdventurePassLevelElement>();
            element.SceneObject.Name = $"Level {index + 1}";
            // The tab's own methods serve as callbacks, so the buttons reach the manager and the
            // shop through here.
            element.Initialize(index, pass.GetLevel(index), UnlockReward, OpenPremiumPurchase);
            _levelElements.Add(element);
        }

        _seasonImage.LoadImage(pass.Thumbnail);
        UpdateAllInfo();
        SetupFinalReward(pass.LastLevel.Premium);
        this.WaitOneFrameThen(() =>
        {
            // Set before scrolling, in the frame after the elements were made, when their sizes
            // and places can be read.
            _isLaidOut = true;
            ScrollToCurrentLevel();
        });
    }

    protected override void OnStep()
    {
        if (_isLaidOut)
        {
            FillBar();
            // The last level is out of view while its distance from the view's start exceeds the
            // view's width; once it scrolls in, the box would show the same reward twice.
            _finalRewardBox.ActiveSelf = _scrollView.View.DistanceFromStart((RectTransform)_levelElements[^1].Transform) > _scrollView.View.Size.X;
        }
    }

    private void SetupFinalReward(AdventurePass.Bundle reward)
    {
        // The box can show nothing but a model, so a season's last premium reward needs one;
        // otherwise an error is logged.
        if (AdventurePassLevelButton.CreatePreview(reward, _adventurePassManager) is { } preview)
        {
            _finalRewardRenderer.SetDisplayObject(preview);
        }
        else
        {
            Log.E("Final reward isn't showable with RT renderer, which is the only supported way atm");
        }
    }

    private void ScrollToCurrentLevel()
    {
        // The first three levels are near the start of the strip, so it stays where it is.
        if (_adventurePassManager.CurrentLevel <= 2)
        {
            return;
        }

        // Aims one level before the current one, so the last completed level stays in sight. With
        // 29 as the highest, level 10 gives element 9 and level 29 gives element 27.
        var first = (RectTransform)_levelElements[Math.Min(_adventurePassManager.CurrentLevel, _adventurePassManager.MaxLevel - 1) - 1].Transform;
        var way = Strip.DistanceFromStart(first) - Margin;
        // The strip can move by its width less that of the view: with 3000 and 1000, a way of 500
        // gives 0.25. Levels near the end would give more than 1, hence the clamp.
        _scrollView.NormalizedPosition = new Vector2(Math.Clamp(way / (Strip.Size.X - _scrollView.View.Size.X), 0, 1), 1);
    }

    /// <summary>The bar runs from dot to dot as the points of a level are gathered.</summary>
    private void FillBar()
    {
        var bar = (RectTransform)_progressBar.Transform;
        var level = _adventurePassManager.CurrentLevel;
        // The cast keeps the fraction, which whole numbers would lose: 30 of 120 points give 0.25.
        var gathered = Math.Clamp((float)_adventurePassManager.CurrentPoints / _adventurePassManager.CurrentPassLevel.PointsToNextLevel, 0, 1);
        // Runs from the previous level's dot to this level's own; level 0 starts at the bar's
        // beginning. Between dots at 0.2 and 0.3, a quarter gathered gives 0.225.
        _progressBar.Value = _adventurePassManager.IsMaxLevelAndPoints ? 1 : float.Lerp(level == 0 ? 0 : ShareAt(level - 1), ShareAt(level), gathered);
        _levelMarker.SceneObject.ActiveSelf = !_adventurePassManager.IsMaxLevelAndPoints;
        // Both anchors get the same point, so the marker moves with the bar's end without being
        // stretched.
        _levelMarker.AnchorMin = _levelMarker.AnchorMax = new Vector2(_progressBar.Value, 0.5f);

        // Turns the middle of a level's element into a share of the bar's width, so the dots
        // needn't be evenly spaced.
        float ShareAt(int index) => bar.DistanceFromStart(((RectTransform)_levelElements[index].Transform).WorldRect.Center) / bar.Size.X;
    }
}
