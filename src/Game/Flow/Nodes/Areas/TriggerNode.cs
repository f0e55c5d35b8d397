namespace Bramblemane.Game;

/// <summary>Whether an object is in a volume of the world, or against it.</summary>
public sealed class TriggerNode : FlowBaseNode
{
    public Input<SceneObject> Trigger;

    /// <summary>The volume, when no <see cref="Trigger"/> is connected.</summary>
    public ObjectReference Guid;

    public Input<SceneObject> TestAgainst;

    [Output]
    public bool IsTriggering => GetVolume().IsTriggering(GetTested());

    [Output]
    public bool IsColliding => GetVolume().IsColliding(GetTested());

    private TriggerInvokeEvent GetVolume()
    {
        var volume = Trigger.IsConnected ? GetObject(Trigger, "Trigger is null.") : Guid.Object ?? throw NodeError("Guid is not available.", Guid.Id);
        return volume.Get<TriggerInvokeEvent>() ?? throw NodeError("Guid is not a TriggerInvokeEvent.", volume.Name);
    }

    private SceneObject GetTested() => GetObject(TestAgainst, "TestAgainst is null.");
}
