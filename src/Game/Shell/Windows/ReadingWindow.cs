/*
 * Turns a click on a link inside a window's texts into an action. A subclass names its labels
 * through Texts; a click looks for a link under the pointer in each active one, and Follow picks
 * the action by the link's id. Mail and web links pass their visible text, not their id, to
 * WebPage as the address.
 */
namespace Bramblemane.Game;

/// <summary>A window with texts that were written elsewhere, and links in them.</summary>
public abstract class ReadingWindow : Window, IPointerClick
{
    [Inject]
    private UIManager _uiManager = null!;

    /// <summary>Opened by links called "privacy_policy".</summary>
    [Required]
    [Authored]
    private WindowHandle _privacyPolicyHandle = null!;

    protected abstract IEnumerable<Label> Texts { get; }

    public void OnPointerClick(PointerEvent pointer)
    {
        // ToArray fixes the list of active texts before Follow runs, so opening a window cannot
        // disturb the loop.
        foreach (var text in Texts.Where(text => text.IsActiveAndEnabled).ToArray())
        {
            if (text.FindLink(pointer.Position) is { } link)
            {
                Follow(link);
            }
        }
    }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
    }

    private void Follow(TextLink link)
    {
        // An id other than these three does nothing.
        switch (link.Id)
        {
            case "email":
                WebPage.WriteMail(link.Text);
                break;
            case "www":
                WebPage.Open(link.Text);
                break;
            case "privacy_policy":
                _uiManager.OpenWindow(_privacyPolicyHandle);
                break;
        }
    }
}
