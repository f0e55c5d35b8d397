namespace Bramblemane.Game;

/// <summary>Names a kind of window for those who open it. Its name is what reports call the window.</summary>
public sealed class WindowHandle : DataAsset
{
    [Required, Authored]
    private WeakTemplate? _template;

    /// <summary>Windows below stay in view while this one is open.</summary>
    public bool KeepWindowsVisible;

    public bool KeepHUDSVisible;

    public Template? Template => _template?.Template;

    protected override void Check(ContentCheck check)
    {
        if (Template is null)
        {
            return;
        }

        check.Require(Template.Pattern.Get<Window>() is not null, nameof(Template), $"{Template.Name} has no window component of its own");
        check.RequireFilledImages(Template);
    }
}
