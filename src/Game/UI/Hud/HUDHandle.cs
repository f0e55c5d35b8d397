namespace Bramblemane.Game;

/// <summary>Names a kind of HUD, or the content of a tab of the game menu, for those who open it.</summary>
public sealed class HUDHandle : DataAsset
{
    [Required, Authored]
    private WeakTemplate? _template;

    /// <summary>Other HUDs stay in view while this one is open.</summary>
    public bool KeepHUDSVisible;

    public Template? Template => _template?.Template;

    protected override void Check(ContentCheck check)
    {
        if (Template is not null)
        {
            check.RequireFilledImages(Template);
        }
    }
}
