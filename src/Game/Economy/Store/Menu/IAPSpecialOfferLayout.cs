/*
 * Deals the items of a bundle out in order to the usable cards and hides the cards left over;
 * items beyond the last card are not shown.
 */
namespace Bramblemane.Game;

/// <summary>Shows the items of an offer on as many cards as there are.</summary>
[OnRectangle]
public sealed class IAPSpecialOfferLayout : Component
{
    [Authored]
    [Required]
    private SceneObject _content = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    public void Setup(SpecialOfferBundle bundle)
    {
        // OfType drops ids that the asset database does not know, so they take up no card.
        var items = new Queue<AssetDBEntryAsset>(bundle.Items.Keys.Select(_assetDBManager.GetById).OfType<AssetDBEntryAsset>());
        // Cards hidden by an earlier Setup must be found again.
        foreach (var card in _content.GetAllInChildren<IAPSpecialOfferCard>(inactiveToo: true))
        {
            card.SceneObject.ActiveSelf = card.IsAvailable && items.Count > 0;
            if (card.SceneObject.ActiveSelf)
            {
                var item = items.Dequeue();
                card.Setup(item, bundle.Items[item.Id]);
            }
        }
    }
}
