namespace Bramblemane.Game;

/// <summary>Keeps what is worn and what is owned in step.</summary>
public static class Wardrobe
{
    /// <summary>A rider arrives dressed but with an empty bag; unless those clothes are owned, changing them would lose them.</summary>
    public static void OwnWhatIsWorn(User user)
    {
        foreach (var item in user.Customization.Matrix.Values.OfType<AssetDBEntryAsset>())
        {
            if (item.GetComponent<AssetDBInventoryComponent>() is not null && !user.Items.HasSeenItem(item) && !IsBroughtAlong(user, item))
            {
                user.Items.SetItemStatus(item.Id, ItemStatus.Seen);
                if (!user.Items.HasItem(item))
                {
                    user.Items.AddItem(item.Id, 1, syncWithBackend: true);
                }
            }
        }
    }

    /// <summary>What comes with an outfit is only lent.</summary>
    private static bool IsBroughtAlong(User user, AssetDBEntryAsset item) =>
        user.Items.UniqueItems.Any(owned => owned.GetComponent<AssetDBCustomizationComponent>()?.LinkedItems.Contains(item) == true);
}
