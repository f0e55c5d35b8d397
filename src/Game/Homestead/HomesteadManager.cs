namespace Bramblemane.Game;

/// <summary>Holds the grids that the player decorates.</summary>
public sealed class HomesteadManager : Component
{
    private readonly Injected<UserManager> _userManager = new();

    public void UnlockGrid(GridData gridData)
    {
        var homestead = _userManager.Required.LocalUser.Homestead;
        if (!homestead.HasGridEntry(gridData.Id))
        {
            homestead.AddGrid(gridData);
        }

        homestead.UnlockGrid(gridData);
    }
}
