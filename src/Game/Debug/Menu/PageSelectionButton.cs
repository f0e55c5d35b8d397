namespace Bramblemane.Game.DebugMenu;

/// <summary>The toggle of one page. The menu keeps the toggles exclusive itself: a toggle group forgets those out of sight.</summary>
[OnRectangle]
public sealed class PageSelectionButton : Component
{
    [Authored]
    [Required]
    private Label _title = null!;

    [Sibling]
    private Toggle _toggle = null!;

    private Page _page = null!;
    private int _index;

    public void Setup(Page page, int index)
    {
        (_page, _index) = (page, index);
        SceneObject.Name = _title.Text = page.Title;
        _toggle.Changed.Add(_ => Choose());
    }

    public void Choose()
    {
        SceneObject.RequireInParents<Menu>().HideAllBut(this);
        _toggle.SetQuietly(true);
        _page.SceneObject.ActiveSelf = true;
        _page.StartPage(_index);
    }

    internal void HidePage()
    {
        _toggle.SetQuietly(false);
        _page.SceneObject.ActiveSelf = false;
    }
}
