namespace Bramblemane.Game;

/// <summary>A volume of the world with a graph of its own, which begins when somebody comes or goes.</summary>
public sealed class TriggerFlowGraph : FlowGraphRunnerBehaviour, ITriggerListener, ICollisionListener
{
    private FlowGraphTriggerNode? _node;

    [Required]
    public FlowGraphTrigger? Graph;

    /// <summary>Without it only the player counts.</summary>
    public bool InvokeOnAllColliders;

    void ITriggerListener.OnTriggerEnter(Collider other) => EntryFor(other)?.ExecuteOnTriggerEnter(this);

    void ITriggerListener.OnTriggerExit(Collider other) => EntryFor(other)?.ExecuteOnTriggerExit(this);

    void ICollisionListener.OnCollisionEnter(Collision collision) => EntryFor(collision.Other)?.ExecuteOnCollisionEnter(this);

    void ICollisionListener.OnCollisionExit(Collider other) => EntryFor(other)?.ExecuteOnCollisionExit(this);

    protected override void OnStart() => Begin();

    private void Begin()
    {
        _node ??= Graph?.FindNode<FlowGraphTriggerNode>();
        Init(Graph);
    }

    private FlowGraphTriggerNode? EntryFor(Collider other)
    {
        if (!IsActiveAndEnabled || !(InvokeOnAllColliders || other.IsPlayer()))
        {
            return null;
        }

        // A volume that appears around the player is entered before its first step.
        Begin();
        return _node;
    }
}
