namespace Bramblemane.Game;

/// <summary>Brings one of the items that a layout has placed to rest where the first one stood.</summary>
public sealed class UIScrollSnapLayoutGroup : UIScrollSnapBase
{
    public int CurrentItemIndex => CurrentPage;

    /// <summary>Call it when the layout has placed the items.</summary>
    public void Initialize()
    {
        var items = Items;
        if (items.Count == 0)
        {
            Log.OE(this, "UISCrollSnapLayoutGroup needs its content to have children before setup");
        }

        Pages = items.ConvertAll(item => (item, Position - (item.LocalPosition.X - items[0].LocalPosition.X)));
        CurrentPage = 0;
    }

    public int GetRectIndex(RectTransform rect) => Math.Max(0, Pages.FindIndex(page => page.Item == rect));

    public void SetPageToRect(RectTransform rect) => SetPage(GetRectIndex(rect));
}
