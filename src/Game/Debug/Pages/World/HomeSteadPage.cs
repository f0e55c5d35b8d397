/*
 * Setup lists the GridData assets, each with a button that unlocks its grid through the
 * HomesteadManager, and ends with a row that reloads the scene.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Unlocks the plots of the homestead.</summary>
public sealed class HomeSteadPage : Page
{
    [Inject]
    private HomesteadManager _homesteadManager = null!;

    public override string Title => "HomeStead";

    protected override void Setup()
    {
        foreach (var grid in Assets.AllOf<GridData>())
        {
            // A grid without an entry counts as locked, and IsGridUnlocked is then not asked.
            var isUnlocked = User.Homestead.HasGridEntry(grid.Id) && User.Homestead.IsGridUnlocked(grid);
            Rows.Add(grid.Name).Button("Unlock", () => _homesteadManager.UnlockGrid(grid), !isUnlocked);
        }

        Rows.Add("To see the change").Button("Reload the area", ReloadScene);
    }
}
