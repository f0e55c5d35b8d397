namespace Bramblemane.Game;

/// <summary>
/// The flashing ring of a HUD button. A request that comes while the button is hidden waits until the HUD shows it again.
/// </summary>
public sealed class FlashRequest(HUDComponent button)
{
    private bool _cacheFlashing;

    private UIStandardButton? StandardButton => button.Get<UIStandardButton>();

    public bool Flashing
    {
        get => StandardButton is { Flashing: true };
        set
        {
            // What is over while the button is hidden must not flash when it is back.
            _cacheFlashing &= value;
            StandardButton?.Flashing = value;
        }
    }

    public void FlashButton()
    {
        if (button.Visible)
        {
            Flashing = true;
        }
        else
        {
            _cacheFlashing = true;
        }
    }

    /// <summary>Call it when the HUD has shown the button.</summary>
    public void OnShown() => Flashing = _cacheFlashing;

    /// <summary>Call it before the button is hidden, while its ring can still be asked.</summary>
    public void OnHiding()
    {
        _cacheFlashing = button.Visible ? Flashing : _cacheFlashing;
        StandardButton?.Flashing = false;
    }
}
