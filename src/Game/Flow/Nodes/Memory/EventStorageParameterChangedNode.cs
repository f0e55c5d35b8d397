/*
 * Narrows the change events of stored variables down to one parameter and runs OnChanged for those
 * that pass.
 */
namespace Bramblemane.Game;

/// <summary>A variable was written, to the same value too.</summary>
public sealed class EventStorageParameterChangedNode : FlowBaseEventManagerNode<StorageParameters.ChangedEvent>
{
    [Required]
    public Input<StorageParameter> Parameter;

    public Input<bool> Condition = true;
    public RunnerOutput OnChanged;

    protected override void HandleEvent(StorageParameters.ChangedEvent ev)
    {
        // Condition is tested first, so while it is false a missing Parameter raises no error.
        if (Condition.Read() && (Parameter.Read() ?? throw NodeError("Parameter is NULL")) == ev.StorageParameter)
        {
            ExecutePort(OnChanged);
        }
    }
}
