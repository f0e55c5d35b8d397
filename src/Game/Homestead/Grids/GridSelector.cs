/*
 * Turns the player's entering and leaving of a trigger volume into calls to the GridController
 * found among its parents on waking; without one, waking throws.
 */
namespace Bramblemane.Game;

/// <summary>A volume that selects its grid for as long as the player is in it.</summary>
public sealed class GridSelector : Component, ITriggerListener
{
    private GridController _gridController = null!;

    [Authored]
    [Required]
    private GridData _gridToSelect = null!;

    void ITriggerListener.OnTriggerEnter(Collider other)
    {
        if (other.IsPlayer())
        {
            _gridController.SelectGrid(_gridToSelect);
        }
    }

    void ITriggerListener.OnTriggerExit(Collider other)
    {
        if (other.IsPlayer())
        {
            // Names its own grid, so that leaving late does not drop another grid selected
            // meanwhile.
            _gridController.DeselectGrid(_gridToSelect);
        }
    }

    protected override void OnWake() => _gridController = SceneObject.GetInParents<GridController>()
        ?? throw new InvalidOperationException($"{this} must stand below a {nameof(GridController)}.");
}
