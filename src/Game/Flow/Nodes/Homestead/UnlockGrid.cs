namespace Bramblemane.Game;

/// <summary>Gives the player another piece of ground to decorate.</summary>
public sealed class UnlockGrid : FlowRunnerNode
{
    private readonly Injected<HomesteadManager> _homesteadManager = new();

    public GridData? GridData;

    [RunnerInput]
    public void Unlock()
    {
        if (GridData is not null)
        {
            _homesteadManager.Required.UnlockGrid(GridData);
        }
    }
}
