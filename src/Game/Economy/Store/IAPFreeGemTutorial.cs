/*
 * Events drive the leading: the start event stores the active flag, and the closing of certain
 * windows asks UpdateTutorial for the next step a frame later. UpdateTutorial goes by the stored
 * flags, so the tutorial resumes from them; only _isUnanswered lives in memory. It points first at
 * the tab that is wanted, then, through CoFreeGems or CoBuyItem, at the card inside. A refusal
 * ends the leading, but the component goes on listening until the item step is finished.
 */
namespace Bramblemane.Game;

/// <summary>
/// Walks a new player through the store, one highlighted control at a time: first the free gems, then one item to spend
/// them on. Whoever turns a step down is never led again, and may take gems and item all the same.
/// </summary>
[OnRectangle]
public sealed class IAPFreeGemTutorial : Component
{
    /// <summary>
    /// Counted on the real-time clock: a wait begun at 10.0 gives up at 12.0, with or without a
    /// thumbnail.
    /// </summary>
    private const float MostSecondsOfWaiting = 2;

    [Authored]
    [Required]
    private StorageParameterBool _hasFinishedFreeGemTutorial = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasFinishedBuyItemTutorial = null!;

    [Authored]
    [Required]
    private StorageParameterBool _iapTutorialActive = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasDeclinedTutorial = null!;

    [Authored]
    [Required]
    private Button _closeButton = null!;

    [Authored]
    [Required]
    private UIToggleButton _currencyToggleButton = null!;

    [Authored]
    [Required]
    private UIToggleButton _vanityToggleButton = null!;

    [Authored]
    [Required]
    private GenericEvent _iapTutorialStartedEvent = null!;

    [Authored]
    [Required]
    private GenericEvent _onFreeGemsClaimedEvent = null!;

    [Sibling]
    private IAPMenuWindow _store = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private TutorialManager _tutorialManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    /// <summary>What was highlighted last has not been done.</summary>
    private bool _isUnanswered;

    private bool FinishedGemTutorial => _storageParametersManager.GetValueOrDefault(_hasFinishedFreeGemTutorial);

    /// <summary>
    /// Started, and the item step not finished. A refusal does not change this, so claims and
    /// purchases are still noted after one.
    /// </summary>
    private bool TutorialActive =>
        _storageParametersManager.GetValueOrDefault(_iapTutorialActive) && !_storageParametersManager.GetValueOrDefault(_hasFinishedBuyItemTutorial);

    /// <summary>A step later, when the stack of windows has settled.</summary>
    public void UpdateTutorialDelayed()
    {
        if (IsActiveAndEnabled)
        {
            this.WaitOneFrameThen(UpdateTutorial);
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<UI.WindowChangedEvent>(OnWindowChanged);
        this.ListenWhileEnabled<GenericEvent.GenericInstanceEvent>(OnGenericEvent);
    }

    private void OnGenericEvent(GenericEvent.GenericInstanceEvent raised)
    {
        if (raised.Event == _iapTutorialStartedEvent)
        {
            _storageParametersManager.SetValue(_iapTutorialActive, true);
            if (!FinishedGemTutorial && _iapManager.HasCollectedOneTimeCurrency)
            {
                // The game ended before it could note what the server gave.
                FinishGems();
            }

            UpdateTutorialDelayed();
        }
        else if (raised.Event == _onFreeGemsClaimedEvent && TutorialActive)
        {
            // Claimed gems count even after a refusal, since only TutorialActive is asked. The
            // next step waits for a later update.
            FinishGems();
        }
    }

    private void OnWindowChanged(UI.WindowChangedEvent changed)
    {
        if (changed.Type == UI.WindowChangedEvent.EventType.Closed
            && changed.Window.Template?.Pattern.Get<Window>() is TutorialButtonWindow or IAPFreeGemsWindow or IAPPurchaseCelebrationWindow or IAPBuyWindow)
        {
            UpdateTutorialDelayed();
        }
    }

    private void UpdateTutorial()
    {
        if (!TutorialActive)
        {
            // Ends the listening too, as both subscriptions hold only while the component is
            // enabled.
            Enabled = false;
            return;
        }

        // Must come before the look at _isUnanswered: while another window covers the store the
        // player may still be answering, and that is no refusal.
        if (!_uiManager.IsOnTop(_store))
        {
            return;
        }

        // Back in the store with the highlighted thing undone, as when the gem window was closed
        // without a claim. Decline stores the refusal, so the next check already returns in this
        // same pass.
        if (_isUnanswered)
        {
            Decline();
        }

        if (_storageParametersManager.GetValueOrDefault(_hasDeclinedTutorial))
        {
            NoteWhatWasBoughtUnasked();
            return;
        }

        var tab = FinishedGemTutorial ? _vanityToggleButton : _currencyToggleButton;
        if (tab.IsOn)
        {
            StartRoutine(FinishedGemTutorial ? CoBuyItem() : CoFreeGems());
        }
        else
        {
            // The tab keeps its own listeners. The action only clears the flag, or the next update
            // would take the press for a refusal.
            Highlight(tab, removeListeners: false, () => _isUnanswered = false);
        }
    }

    private void NoteWhatWasBoughtUnasked()
    {
        // Any menu but the item tab gives null here and notes nothing. IsOwned is false for things
        // that can be bought many times, so those cannot finish the tutorial this way.
        if (_store.ActiveMenu!.Get<IAPMenuTabItems>()?.TutorialIAPitem is { } item && _iapManager.IsOwned(item))
        {
            Finish();
        }
    }

    private IEnumerator<Wait?> CoFreeGems()
    {
        var tab = _store.ActiveMenu!.Require<IAPMenuTabCurrency>();
        tab.SetState(CurrencyType.Hard);
        yield return StartRoutine(CoWaitFor(() => tab.FreeButton?.HasThumbnailLoaded() == true));
        // The wait may have ended by time alone, so the card can still be missing. One that merely
        // lacks its thumbnail is highlighted all the same.
        if (tab.FreeButton is not { } card)
        {
            Log.W("The set FreeButton was not found in", tab.SceneObject.Name);
            yield break;
        }

        // The press alone does not answer this step: _isUnanswered stays set until the claim event
        // reaches FinishGems.
        Highlight(card, removeListeners: true, card.Require<Button>().Click);
    }

    private IEnumerator<Wait?> CoBuyItem()
    {
        var tab = _store.ActiveMenu!.Require<IAPMenuTabItems>();
        yield return StartRoutine(CoWaitFor(() => tab.TutorialAssetButton?.HasThumbnailLoaded() == true));
        if (tab is not { TutorialAssetButton: { } card, TutorialIAPitem: { } item })
        {
            Log.W("The set TutorialAsset was not found in", tab.SceneObject.Name);
        }
        else if (_iapManager.IsOwned(item))
        {
            Finish();
        }
        else if (_userManager.LocalUser.Currency.Hard >= item.Price)
        {
            // A balance equal to the price is enough: 50 gems do for a price of 50, 49 do not.
            // With too few nothing is highlighted, so no refusal can follow and a later update
            // tries again.
            Highlight(card, removeListeners: true, () => tab.DisplayTutorialItemWindow(Finish));
        }
    }

    /// <summary>Nothing can be pressed meanwhile. New cards have their places only a step later.</summary>
    private IEnumerator<Wait?> CoWaitFor(Func<bool> isReady)
    {
        using var blocked = InputCover.Take(this);
        var last = Clock.RealTime + MostSecondsOfWaiting;
        yield return Wait.Until(() => isReady() || Clock.RealTime >= last);
        yield return null;
    }

    /// <summary>The store's own cross stays in reach.</summary>
    private void Highlight(Component control, bool removeListeners, Action onPressed)
    {
        // Cleared by the press of a tab, a claim or a refusal. Finish leaves it set, as
        // TutorialActive is false by then and is asked first.
        _isUnanswered = true;
        var highlight = _tutorialManager.HighlightUIButtonOrToggle(control.SceneObject, null, removeListeners, addPointerGesture: true);
        highlight.Obj.Require<Button>().Clicked.Add(_ => onPressed());
        highlight.ShowWayOut(_closeButton.SceneObject).Clicked.Add(_ => Decline());
    }

    private void Decline()
    {
        _isUnanswered = false;
        _storageParametersManager.SetValue(_hasDeclinedTutorial, true);
    }

    private void FinishGems()
    {
        _isUnanswered = false;
        _storageParametersManager.SetValue(_hasFinishedFreeGemTutorial, true);
    }

    private void Finish() => _storageParametersManager.SetValue(_hasFinishedBuyItemTutorial, true);
}
