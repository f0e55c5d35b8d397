namespace Bramblemane.Game;

/// <summary>The row of tabs above a list of items, one for each category that has something to show.</summary>
[OnRectangle]
public sealed class CategoryTabs : Component
{
    private readonly List<UICategoryController> _tabs = [];

    [Required]
    [Authored]
    private Template _templateCategoryItem = null!;

    /// <summary>Names the selected category, since a tab has room only for its icon.</summary>
    [Authored]
    private Label? _title;

    [Authored]
    private IAPCategoryInfoAssetMap? _names;

    public Tag? Selected { get; private set; }

    /// <summary>Makes the tabs and selects the first. <paramref name="onSelected"/> hears of each change, not of a second click on the same tab.</summary>
    public void Setup(ItemCategoryAsset icons, IEnumerable<Tag> categories, Action<Tag> onSelected, Tag? start = null)
    {
        foreach (var category in categories)
        {
            var tab = _templateCategoryItem.Instantiate(Transform);
            tab.Name = category.Name;
            tab.Require<UICategoryController>().Setup(category, icons);
            tab.Require<UISelectableItem>().Enable(true);
            tab.Get<FindMeBehaviour>()?.Parameter = category.FullPath;
            tab.Require<Button>().Clicked.Add(_ => Select(category, onSelected));
            _tabs.Add(tab.Require<UICategoryController>());
        }

        if ((start ?? _tabs.FirstOrDefault()?.Tag) is { } first)
        {
            Select(first, onSelected);
        }
    }

    public void ShowPips(Func<Tag, bool> hasNew) =>
        _tabs.ForEach(tab => tab.SceneObject.GetInChildren<OffersIndicator>()?.ShowNew(hasNew(tab.Tag!)));

    private void Select(Tag category, Action<Tag> onSelected)
    {
        if (category == Selected)
        {
            return;
        }

        Selected = category;
        _tabs.ForEach(tab => tab.Require<UISelectableItem>().Select(tab.Tag == category, animate: false));
        _title?.Text = _names?.GetLocalization(category)?.Text ?? "";
        onSelected(category);
    }
}
