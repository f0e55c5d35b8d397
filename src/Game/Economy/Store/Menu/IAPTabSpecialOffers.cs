/*
 * Builds the list of offer cards and opens the buy window for the one clicked. A derived class
 * chooses the offers in SetupOffers and is to pass them to SetupScrollView, which throws away the
 * old cards and makes new ones. This happens at the start and again on each
 * IAPSpecialOffersUpdatedEvent, so nothing kept on a card outlives an update.
 */
namespace Bramblemane.Game;

/// <summary>A row of offers, each on the kind of card that it asks for. It is filled anew whenever the offers change.</summary>
[OnRectangle]
public abstract class IAPTabSpecialOffers : Component
{
    [Authored]
    [Required]
    [Opens<IAPBuyWindowSpecialOffer>]
    private WindowHandle _buySpecialOfferWindowHandle = null!;

    [Authored]
    [Required]
    private IAPLayoutsAsset _layouts = null!;

    [Authored]
    [Required]
    private Transform _offerParent = null!;

    [Authored]
    [Required]
    private Template _defaultOfferLayout = null!;

    [Authored]
    [Required]
    private SeenCards _seenCards = null!;

    /// <summary>Shown when the player has taken every offer.</summary>
    [Authored]
    [Required]
    private SceneObject _emptyNote = null!;

    [Inject]
    protected IAPManager IAPManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    /// <summary>
    /// A number that the asset has no card for falls back to the default, so the offer is still
    /// shown.
    /// </summary>
    public Template GetLayout(int layoutId) => _layouts.GetLayoutById(layoutId) ?? _defaultOfferLayout;

    public void OpenBuySpecialOffer(SpecialOfferBundle bundle) =>
        _uiManager.OpenWindow<IAPBuyWindowSpecialOffer>(_buySpecialOfferWindowHandle, window => window.Setup(bundle));

    protected abstract void SetupOffers();

    protected void SetupScrollView(IEnumerable<SpecialOfferBundle> offers)
    {
        // The old cards are forgotten before they are destroyed.
        _seenCards.Restart();
        _offerParent.DestroyChildren();
        // Sorting comes before the cut, so the limit drops the offers with the highest numbers.
        // Equal ones keep the order they came in.
        var shown = offers.Distinct().OrderBy(offer => offer.VisibiPriority).Take(IAPManager.Settings.NumOffersInSpecialOffersTab).ToArray();
        _emptyNote.ActiveSelf = shown.Length == 0;
        foreach (var offer in shown)
        {
            var card = GetLayout(offer.LayoutId).Instantiate(_offerParent).Require<IAPOfferButton>();
            card.Setup(offer, () => OpenBuySpecialOffer(offer));
            // Offers that cannot be bought get a card too, but seeing it does not mark them as
            // seen.
            if (!offer.IsUnavailable)
            {
                _seenCards.Add(offer, card);
            }
        }
    }

    protected override void OnStart()
    {
        SetupOffers();
        this.Listen<IAP.IAPSpecialOffersUpdatedEvent>(OnSpecialOffersUpdated);
    }

    private void OnSpecialOffersUpdated(IAP.IAPSpecialOffersUpdatedEvent updated) => SetupOffers();
}
