/*
 * Runs the offer in two stages. Initialize fetches the catalog and either shows the gems of the
 * matching bundle or closes the window when there is none. Pressing the button notes the input
 * focus and opens the page; OnStep then waits for the focus to change, which is taken as the sign
 * that the player went to look, and asks the backend for the reward. On success the celebration
 * window receives the bundle and this one closes.
 */
namespace Bramblemane.Game;

/// <summary>Offers gems for a look at another game of the same makers, and fetches them when the player has gone to look.</summary>
public sealed class XPromoWindow : Window
{
    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Required]
    [Authored]
    private Label _hcRewardText = null!;

    [Required]
    [Authored]
    [Opens<IAPPurchaseCelebrationWindow>]
    private WindowHandle _windowIAPPurchaseCelebration = null!;

    /// <summary>The page of the other game.</summary>
    [Required]
    [Authored]
    private string _link = "";

    private CatalogItem? _bundleToGive;

    /// <summary>The focus as it was when the page was asked for; none while no reward is due.</summary>
    private bool? _focusAtLeaving;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _hcRewardText.Text = "";
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _backendManager.GetCatalog((_, catalog) =>
        {
            spinner?.Close();
            // The catalog may arrive after the player has closed the window.
            if (!HasClosed)
            {
                ShowOffer(catalog ?? []);
            }
        });
    }

    public void OnDownloadButton()
    {
        AnalyticsHelper.Event(AnalyticsConstants.Events.XPromo.Clicked);
        // Noted before the page opens, since opening it may already take the focus away.
        _focusAtLeaving = Engine.Input.HasFocus;
        WebPage.Open(_link);
    }

    protected override void OnStep()
    {
        // Any change from the noted value counts: with true at the press, the first step that sees
        // false collects, without waiting for the player to return.
        if (_focusAtLeaving is { } focus && focus != Engine.Input.HasFocus)
        {
            // Cleared first, so that the following steps do not collect again for the same press.
            _focusAtLeaving = null;
            Collect();
        }
    }

    /// <summary>
    /// Gives 0 when the item has no bundle, no currencies or no hard currency among them.
    /// </summary>
    private static uint GemsOf(CatalogItem item) => item.Bundle?.BundledVirtualCurrencies?.GetValueOrDefault(CurrencyCodes.Hard) ?? 0;

    private void ShowOffer(IReadOnlyList<CatalogItem> catalog)
    {
        // A bundle with the right id but no gems counts as no offer.
        _bundleToGive = catalog.FirstOrDefault(item => item.ItemId == BackendManager.KOVAAdBundleId && GemsOf(item) > 0);
        if (_bundleToGive is null)
        {
            Close();
            return;
        }

        _hcRewardText.Text = $"+{GemsOf(_bundleToGive)}";
    }

    private void Collect()
    {
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _backendManager.CollectKOVAAdCurrency((success, _, _) =>
        {
            spinner?.Close();
            if (success && !HasClosed)
            {
                _uiManager.OpenWindow<IAPPurchaseCelebrationWindow>(_windowIAPPurchaseCelebration, window => window.Setup(_bundleToGive!));
                Close();
            }
        });
    }
}
