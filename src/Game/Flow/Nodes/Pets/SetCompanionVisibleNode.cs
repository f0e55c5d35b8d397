namespace Bramblemane.Game;

/// <summary>Lets the sidekick come out or withdraw, also in an area that has none by itself.</summary>
public sealed class SetCompanionVisibleNode : FlowRunnerNode
{
    private readonly Injected<SidekickManager> _sidekickManager = new();

    public Input<bool> Visible;
    public Input<bool> InstantTransition;

    [RunnerInput]
    public void Run()
    {
        var (manager, isVisible) = (_sidekickManager.Required, Visible.Read());
        if (!manager.SidekickController.IsAlive())
        {
            manager.InstantiateSidekick(startHidden: !isVisible);
        }

        if (isVisible)
        {
            manager.SidekickController?.Show(InstantTransition.Read());
        }
        else
        {
            manager.SidekickController?.Hide(InstantTransition.Read());
        }
    }
}
