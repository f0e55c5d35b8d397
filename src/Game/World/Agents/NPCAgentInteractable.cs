/*
 * Passes an activation on to the graphs: the enabled runners on the object get the authored signal
 * first, and the subscribers of OnInteract hear of it afterwards.
 */
namespace Bramblemane.Game;

/// <summary>Tells the graphs on its object that the player wants to talk.</summary>
public sealed class NPCAgentInteractable : NPCAgent
{
    private readonly List<FlowGraphRunnerBehaviour> _runners = [];

    [Authored]
    private GenericSignal? _signal;

    public event Action? OnInteract;

    public override InteractionType InteractionType => InteractionType.Talk;

    public override void Activate()
    {
        // The list is reused and refilled here, so runners switched on or off since the last talk
        // are taken into account.
        _runners.Clear();
        _runners.AddRange(SceneObject.GetAll<FlowGraphRunnerBehaviour>().Where(runner => runner.Enabled));
        foreach (var runner in _runners)
        {
            runner.InvokeSignal(_signal);
        }

        OnInteract?.Invoke();
    }
}
