/*
 * Presents a SpecialOfferBundle with its countdown, value and currency. Setup resolves the
 * bundle's items first, and the layout steps of the base class then draw on _items. With
 * _iapMenuHandle set, the buy buttons give way to one that opens the store. A non-empty PopupId
 * changes which analytics events are sent on opening and closing.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Sells a special offer: its first item in three dimensions, the rest in a list. As a pop-up it only leads to the store.</summary>
public sealed class IAPBuyWindowSpecialOffer : IAPRenderImageBuyWindow
{
    /// <summary>With it, the window sells nothing itself and shows <see cref="_goToStoreButton"/>.</summary>
    [Authored]
    [Opens<IAPMenuWindow>]
    private WindowHandle? _iapMenuHandle;

    [Authored]
    private Button? _goToStoreButton;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    /// <summary>
    /// The items of the offer that the asset database knows, in the order of the bundle; the first
    /// is the one previewed.
    /// </summary>
    private (AssetDBEntryAsset Item, int Count)[] _items = [];

    protected override long EndTimeTicks => Offer.EndTimeTicks;

    protected override int Value => Offer.Value;

    protected override int MoneyRewardHard => (int)Offer.CurrencyHard;

    protected override int MoneyRewardSoft => (int)Offer.CurrencySoft;

    private SpecialOfferBundle Offer => (SpecialOfferBundle)IapItem;

    public override void Setup(IAPItem iapItem)
    {
        // Must be filled before base.Setup, whose steps read it. Ids that the database does not
        // know are dropped, so the list may be shorter than the offer's, or empty.
        _items =
        [
            .. from unit in ((SpecialOfferBundle)iapItem).Items
            let item = _assetDBManager.GetById(unit.Key)
            where item is not null
            select (item, unit.Value),
        ];

        // The preview cannot say how many there are of the first item, or what it is called.
        Rewards = _items.Length > 1 ? _items : [];
        base.Setup(iapItem);
    }

    public override void Close()
    {
        // The base may refuse to close during a purchase, and Close may be called twice. Comparing
        // before and after reports the closing once, and only for a pop-up that ended without a
        // purchase.
        var wasOpen = !HasClosed;
        base.Close();
        if (wasOpen && HasClosed && !BuySuccess && PopupId.Length > 0)
        {
            ReportPopup(Events.IAP.PopupOfferClose);
        }
    }

    public void GoToStore()
    {
        // The tab follows the offer: a free one leads to the currency tab, even if it is an event
        // offer, because that test comes first.
        UIManager.OpenWindow<IAPMenuWindow>(_iapMenuHandle!, store => store.OverrideStartingState =
            Offer.IsFree ? IAPMenuWindow.IAPMenuState.Currency
            : Offer.Type == IAPSpecialOfferType.Event ? IAPMenuWindow.IAPMenuState.EventOffers
            : IAPMenuWindow.IAPMenuState.SpecialOffers);
        Close();
    }

    protected override void ReportOpening()
    {
        if (PopupId.Length > 0)
        {
            ReportPopup(Events.IAP.PopupOfferOpen);
        }
        else
        {
            base.ReportOpening();
        }
    }

    /// <summary>
    /// Only a lone item is named here: one piece gives its name, three pieces give the name
    /// followed by x3. With several items the text is empty, as the reward list shows them.
    /// </summary>
    protected override void SetupBody() => View.Description.ShowText(_items switch
    {
        [(var item, 1)] => item.HumanName,
        [var (item, count)] => $"{item.HumanName} x{count}",
        _ => "",
    });

    protected override void SetupImage()
    {
        // An offer without known items, such as one of currency alone, falls back to its
        // thumbnail.
        if (_items is [var (mainReward, _), ..])
        {
            ShowItem(mainReward);
        }
        else
        {
            View.DisplayImage.LoadThumbnail(Offer);
        }
    }

    protected override void SetupButtons()
    {
        if (_iapMenuHandle is null)
        {
            base.SetupButtons();
        }
        else
        {
            // _goToStoreButton must be assigned in any template that sets _iapMenuHandle.
            View.CancelButton.SceneObject.ActiveSelf = _goToStoreButton!.SceneObject.ActiveSelf = true;
        }
    }

    private void ReportPopup(string name) => AnalyticsHelper.Event(name, (Keys.Type, Offer.Type.ToString()), (Keys.Id, Offer.Id), (Keys.PopupId, PopupId));
}
