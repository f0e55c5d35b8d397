/*
 * Counts days in storage at the start and can open a promotional window, but its condition is
 * constantly false. The count does not depend on being shown: OnStart raises it while the daily
 * flag is unset and the limit is not exceeded.
 */
namespace Bramblemane.Game;

/// <summary>Leads to the page about our other game. It is switched off; its days are still counted, for whenever it comes back.</summary>
public sealed class HUDKOVAXPromoButton : HUDConditionalComponent
{
    private const int ShowMaxDays = 6;

    [Authored]
    [Required]
    private WindowHandle _handleKOVAXPromoWindow = null!;

    [Authored]
    [Required]
    private StorageParameterInt _storageDaysShowed = null!;

    [Authored]
    [Required]
    private StorageParameterBool _storeageShownToday = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    public override bool ConditionsFulfilled => false;

    public override void Show(bool instantTransition = false)
    {
        base.Show(instantTransition);
        // The base may leave the button hidden, and only a button that is really visible is
        // reported as shown.
        if (Visible)
        {
            AnalyticsHelper.Event(AnalyticsConstants.Events.XPromo.Shown);
        }
    }

    /// <summary>
    /// Closing the window has the conditions checked again.
    /// </summary>
    public void OnClick() => _uiManager.OpenWindow<Window>(_handleKOVAXPromoWindow).OnWindowClosed += _ => VerifyConditions();

    protected override void OnStart()
    {
        var days = _storageParametersManager.GetValueOrDefault(_storageDaysShowed);
        if (days <= ShowMaxDays && !_storageParametersManager.GetValueOrDefault(_storeageShownToday))
        {
            // Set together with the count, so that another start with the flag still set does not
            // count the day twice.
            _storageParametersManager.SetValue(_storeageShownToday, true);
            _storageParametersManager.SetValue(_storageDaysShowed, days + 1);
        }
    }

    protected override void SubscribeToEvents()
    {
    }
}
