namespace Bramblemane.Game;

/// <summary>
/// Asks whether the choices for a foal are to be given up. Its opener reads <see cref="Confirm"/> when it closes.
/// </summary>
public sealed class BreedingParentsConfirmationWindow : Window
{
    [Sibling]
    private UIAnimator _uiAnimator = null!;

    private bool _isLeaving;

    public bool Confirm { get; private set; }

    public override void Initialize() => CanCloseWithBackButtonAction = SelectNo;

    public void SelectYes() => Leave(confirm: true, "Exit Yes");

    public void SelectNo() => Leave(confirm: false, "Exit No");

    /// <summary>The first answer counts: the buttons can still be hit while the window goes.</summary>
    private void Leave(bool confirm, string trigger)
    {
        if (!_isLeaving)
        {
            (_isLeaving, Confirm) = (true, confirm);
            _uiAnimator.SetParameter(trigger, Close);
        }
    }
}
