/*
 * Shows the hint while a stored flag is unset, and sets that flag at the first turn of the wheel
 * with the hint visible.
 */
using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Tells how to move about on the map, until the player has zoomed once.</summary>
public sealed class HUDLevelMapHint : HUDConditionalComponent
{
    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    [Required]
    private StorageParameterBool _hasZoomed = null!;

    public override bool ConditionsFulfilled => !_storageParametersManager.GetValueOrDefault(_hasZoomed);

    protected override void SubscribeToEvents()
    {
    }

    protected override void OnStep()
    {
        if (Visible && Devices.Wheel != 0)
        {
            _storageParametersManager.SetValue(_hasZoomed, true);
            // No event is subscribed to here, so the changed flag is checked at once.
            VerifyConditions();
        }
    }
}
