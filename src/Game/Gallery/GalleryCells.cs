namespace Bramblemane.Game;

/// <summary>Fills a list with cells of many items, to look at their icons.</summary>
[OnRectangle]
public sealed class GalleryCells : Component
{
    [Required]
    public Template? Cell;

    /// <summary>Leaves out all items before this one.</summary>
    public AssetDBEntryAsset? From;

    public int Count = 50;

    protected override void OnStart()
    {
        foreach (var (number, item) in Assets.AllOf<AssetDBEntryAsset>().SkipWhile(item => From is not null && item != From).Take(Count).Index())
        {
            Cell!.Instantiate(Transform).Require<UIItemController>().Setup(item, number % 3 == 0 ? number : 1);
        }
    }
}
