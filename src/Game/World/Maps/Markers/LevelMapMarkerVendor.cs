/*
 * Picks one of two sprites by whether the vendor has unseen recipes, first in Dress and again when
 * news of that vendor's store arrives.
 */
namespace Bramblemane.Game;

/// <summary>Marks a shop, and tells when it has something that the player has not seen.</summary>
public sealed class LevelMapMarkerVendor : LevelMapMarkerBase
{
    [Authored]
    [Required]
    private Sprite _unseenItemsSprite = null!;

    [Authored]
    [Required]
    private Sprite _fallBackSprite = null!;

    private NPCAgentVendor Vendor => Element.Require<NPCAgentVendor>();

    public override int SortingOrder => -1;

    protected override bool Dress()
    {
        this.Listen<Vendors.StoreUpdated>(OnStoresUpdated);
        Refresh();
        return true;
    }

    private void OnStoresUpdated(Vendors.StoreUpdated updated)
    {
        // Vendor is read through the element, so the check that it still lives must come first.
        if (Element.IsAlive() && updated.Store == Vendor.StoreAsset)
        {
            Refresh();
        }
    }

    private void Refresh() => LevelMapIcon.Sprite = Vendor.HasUnseenRecipes ? _unseenItemsSprite : _fallBackSprite;
}
