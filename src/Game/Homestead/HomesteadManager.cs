namespace Bramblemane.Game;

/// <summary>Gives the player pieces of ground, and knows what the story allows on them so far.</summary>
public sealed class HomesteadManager : Component
{
    private readonly Injected<StorageParametersManager> _storageParametersManager = new();
    private readonly Injected<UserManager> _userManager = new();
    private readonly Injected<AssetDBManager> _assetDBManager = new();

    [Authored]
    [Required]
    private StorageParameterBool _canRemoveDebris = null!;

    [Authored]
    [Required]
    private StorageParameterBool _canDecorateHomestead = null!;

    public bool CanRemoveDebris => _storageParametersManager.Required.GetValueOrDefault(_canRemoveDebris);

    public bool CanDecorateHomestead => _storageParametersManager.Required.GetValueOrDefault(_canDecorateHomestead);

    private User User => _userManager.Required.LocalUser;

    /// <summary>What stands there from the beginning goes into the bag too, so that never more is placed than owned.</summary>
    public void AddGrid(GridData gridData)
    {
        User.Homestead.AddGrid(gridData);
        foreach (var saved in gridData.ObjectsInGrid)
        {
            var id = gridData.GetIdByObject(saved);
            if (!GridUtils.IsBlocker(id) && !User.Homestead.HasItemAtPostion(gridData.Id, id, saved.GridPosition))
            {
                User.Homestead.AddItemToGrid(gridData.Id, id, saved.GridPosition, saved.Rotation);
                User.Items.AddItem(_assetDBManager.Required.GetById(id)!);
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
