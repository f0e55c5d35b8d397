/*
 * Shows three finished texts for one destination and passes a click on to the action given in
 * Setup.
 */
namespace Bramblemane.Game;

/// <summary>One place in the list of where a horse can forage.</summary>
[OnRectangle]
public sealed class ForageDestinationItem : Component
{
    [Authored]
    [Required]
    private Label _locationText = null!;

    [Authored]
    [Required]
    private Label _timeText = null!;

    [Authored]
    [Required]
    private Label _rarityText = null!;

    private Action? _onClick;

    /// <summary>
    /// The action is replaced, not added to, so only the latest Setup counts. A click before it
    /// does nothing.
    /// </summary>
    public void Setup(Action onClick, string locationText, string timeText, string rarityText) =>
        (_onClick, _locationText.Text, _timeText.Text, _rarityText.Text) = (onClick, locationText, timeText, rarityText);

    public void ClickOnForageItem() => _onClick?.Invoke();
}
