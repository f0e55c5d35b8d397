namespace Bramblemane.Game;

/// <summary>The player turns to somebody or something.</summary>
public sealed class EventNpcAgentActivatedNode : FlowBaseEventManagerNode<Player.PlayerActivatedNPCEvent>
{
    /// <summary>The one to be turned to, in whatever scene.</summary>
    public ObjectReference Guid;

    /// <summary>The one to be turned to, when no <see cref="Guid"/> names it.</summary>
    public Input<SceneObject> NPCSceneObject;

    public Input<bool> Condition = true;
    public RunnerOutput OnTapped;

    protected override void HandleEvent(Player.PlayerActivatedNPCEvent ev)
    {
        var npc = ev.Npc.SceneObject;
        if (Condition.Read() && (Guid.IsAssigned ? Guid.IsTo(npc) : NPCSceneObject.Read() == npc))
        {
            ExecutePort(OnTapped);
        }
    }
}
