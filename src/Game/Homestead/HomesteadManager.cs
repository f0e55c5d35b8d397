namespace Bramblemane.Game;

/// <summary>Gives the player pieces of ground, and knows what the story allows on them so far.</summary>
public sealed class HomesteadManager : Component
{
    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Authored]
    [Required]
    private StorageParameterBool _canRemoveDebris = null!;

    [Authored]
    [Required]
    private StorageParameterBool _canDecorateHomestead = null!;

    public bool CanRemoveDebris => _storageParametersManager.GetValueOrDefault(_canRemoveDebris);

    public bool CanDecorateHomestead => _storageParametersManager.GetValueOrDefault(_canDecorateHomestead);

    private User User => _userManager.LocalUser;

    /// <summary>
    /// The objects that stand there from the beginning also go into the bag, so that never more is placed than owned.
    /// </summary>
    public void AddGrid(GridData gridData)
    {
        User.Homestead.AddGrid(gridData);
        foreach (var saved in gridData.ObjectsInGrid)
        {
            var id = gridData.GetIdByObject(saved);
            if (!GridUtils.IsBlocker(id) && !User.Homestead.HasItemAtPostion(gridData.Id, id, saved.GridPosition))
            {
                User.Homestead.AddItemToGrid(gridData.Id, id, saved.GridPosition, saved.Rotation);
                User.Items.AddItem(_assetDBManager.GetById(id)!);
            }
        }
    }

    public void UnlockGrid(GridData gridData)
    {
        if (!User.Homestead.HasGridEntry(gridData.Id))
        {
            AddGrid(gridData);
        }

        User.Homestead.UnlockGrid(gridData);
    }
}
