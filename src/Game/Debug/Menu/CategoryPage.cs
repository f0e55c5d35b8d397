namespace Bramblemane.Game.DebugMenu;

/// <summary>A page that lists things by category, of which at most one is open.</summary>
public abstract class CategoryPage : Page
{
    private string _currentCategory = "";

    /// <summary>Opens the category, or closes it when it is the open one.</summary>
    public void ShowButtons(string category) => _currentCategory = category == _currentCategory ? "" : category;

    protected void AddCategories<T>(IEnumerable<IGrouping<string, T>> categories, Action<T> addRow)
    {
        foreach (var category in categories)
        {
            Rows.AddBar(category.Key, Rgba.White, () => ShowButtons(category.Key));
            foreach (var entry in category.Where(_ => category.Key == _currentCategory))
            {
                addRow(entry);
            }
        }
    }
}
