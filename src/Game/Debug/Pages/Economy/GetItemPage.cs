/*
 * Lists the assets under the chosen root tag by name, with the number owned and buttons to add
 * more. The choice is kept as an index and goes back to the first entry when the page is disabled.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Puts any item into the bag.</summary>
public sealed class GetItemPage : Page
{
    /// <summary>
    /// Index into the tags array that Setup builds.
    /// </summary>
    private int _option;

    public override string Title => "Get Item";

    protected override void OnDisable() => _option = 0;

    protected override void Setup()
    {
        // The leading null stands for no filter and is shown as "All", at index 0.
        Tag?[] tags = [null, .. Core.Require<DatabaseManager>().Tags.Tags.Where(tag => tag.Parent is null)];
        var shown = Core.Require<AssetDBManager>().Assets.Where(item => IsUnder(item, tags[_option])).OrderBy(item => item.Name).ToList();
        Rows.Add("Category")
            .DropDown(tags.Select(tag => tag?.Name ?? "All"), _option, option => _option = option)
            .Button("Get one of each", () => shown.ForEach(item => User.Items.AddItem(item)));
        foreach (var item in shown)
        {
            Rows.Add($"{item.Name}: {User.Items.NumberOfItem(item)}").Amounts(amount => User.Items.AddItem(item, amount), 1, 10, 100);
        }
    }

    /// <summary>
    /// An item without a category matches only the null tag.
    /// </summary>
    private static bool IsUnder(AssetDBEntryAsset item, Tag? tag) => tag is null || item.Category?.Is(tag) == true;
}
