/*
 * Copies stored yes-or-no values onto the active state of the listed objects. The whole list is
 * applied once at start and again on each change event for a bool parameter, so an object follows
 * its parameter both ways.
 */
namespace Bramblemane.Game;

/// <summary>Shows objects only while something is true for the player: the bridge stands once it was mended.</summary>
public sealed class StorageParameterActivateObjects : Component
{
    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    private List<ActivateObjectsContainer> _objectsToActivateContainers = [];

    protected override void OnStart()
    {
        this.Listen<StorageParameters.ChangedEvent>(OnParameterChanged);
        Apply();
    }

    private void OnParameterChanged(StorageParameters.ChangedEvent changed)
    {
        // Any bool sets off a full pass, listed or not; other kinds cannot matter, since the
        // containers hold only bools.
        if (changed.StorageParameter is StorageParameterBool)
        {
            Apply();
        }
    }

    private void Apply()
    {
        foreach (var container in _objectsToActivateContainers)
        {
            container.ObjectToActivate.OrNone()?.ActiveSelf = _storageParametersManager.GetValueOrDefault(container.StorageParameter);
        }
    }

    public sealed class ActivateObjectsContainer
    {
        [Required]
        public StorageParameterBool StorageParameter = null!;

        public SceneObject? ObjectToActivate;
    }
}
