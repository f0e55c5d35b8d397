/*
 * Setup makes one page and one toggle for each admitted template, then chooses the toggle whose
 * number DebugManager remembers. A choice runs through PageSelectionButton.Choose, which calls
 * back into HideAllBut, then shows its own page and starts it. Leafing with NextPageSelection
 * changes only which toggles are visible; the page on show stays.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>The testers' overlay: a strip of toggles, a few at a time, above the one page that is shown.</summary>
[OnRectangle]
public sealed class Menu : Component
{
    private const int NumberOfButtonsPerSelectionPage = 5;

    private readonly List<PageSelectionButton> _buttons = [];

    [Authored]
    [Required]
    private Transform _pageParent = null!;

    [Authored]
    [Required]
    private Transform _pageSelectionParent = null!;

    [Authored]
    [Required]
    private Template _toggleButtonTemplate = null!;

    [Authored]
    [Required]
    private Label _selectionPageText = null!;

    /// <summary>In the order of their toggles.</summary>
    [Authored]
    [Required]
    private Template[] _debugMenuPages = [];

    private int _currentSelectionPage;

    /// <summary>
    /// Rounds up so that a part-filled strip counts too: 11 toggles give (11 + 4) / 5 = 3.
    /// </summary>
    private int SelectionPages => (_buttons.Count + NumberOfButtonsPerSelectionPage - 1) / NumberOfButtonsPerSelectionPage;

    public void Setup(bool limitPages)
    {
        foreach (var template in _debugMenuPages.Where(template => !limitPages || template.Pattern.Require<Page>().AvailableForTesters))
        {
            var page = template.Instantiate(_pageParent);
            // Pages begin inactive; the choice at the end of Setup activates just one.
            page.ActiveSelf = false;
            var button = _toggleButtonTemplate.Instantiate(_pageSelectionParent).Require<PageSelectionButton>();
            // The count before adding equals the toggle's place in the list, so a remembered
            // number can serve as an index below.
            button.Setup(page.Require<Page>(), _buttons.Count);
            _buttons.Add(button);
        }

        // The short menu may not reach as far as the page that was used last.
        var remembered = Core.Require<DebugManager>().CurrentButtonPressed;
        // With 7 remembered, 12 toggles open on number 7 in strip 7 / 5 = 1, while 4 toggles fall
        // back to number 0.
        var first = remembered < _buttons.Count ? remembered : 0;
        _buttons[first].Choose();
        ShowSelectionPage(first / NumberOfButtonsPerSelectionPage);
    }

    /// <summary>
    /// Adding the number of strips keeps a step back from going negative: from 0 by -1 with 3
    /// strips gives (0 - 1 + 3) % 3 = 2.
    /// </summary>
    public void NextPageSelection(int delta) => ShowSelectionPage((_currentSelectionPage + delta + SelectionPages) % SelectionPages);

    public void Close() => SceneObject.Destroy();

    internal void HideAllBut(PageSelectionButton chosen)
    {
        foreach (var button in _buttons.Where(button => button != chosen))
        {
            button.HidePage();
        }
    }

    private void ShowSelectionPage(int number)
    {
        _currentSelectionPage = number;
        _selectionPageText.Text = $"{number + 1}/{SelectionPages}";
        foreach (var (index, button) in _buttons.Index())
        {
            button.SceneObject.ActiveSelf = index / NumberOfButtonsPerSelectionPage == number;
        }
    }
}
