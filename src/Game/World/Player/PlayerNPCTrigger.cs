namespace Bramblemane.Game;

/// <summary>Tells when somebody comes near whom the player's companion shies away from.</summary>
public sealed class PlayerNPCTrigger : Component, ITriggerListener
{
    /// <summary>Once for each of an agent's colliders.</summary>
    private readonly List<NPCAgent> _npcAgents = [];

    public void OnTriggerEnter(Collider other)
    {
        if (other.Get<NPCAgent>() is not { CanSeePlayerCompanion: false } agent)
        {
            return;
        }

        _npcAgents.Add(agent);
        if (_npcAgents.Count == 1)
        {
            EventManager<Player.CloseToNPCToggleEvent>.Invoke(new(NPCInTrigger: true));
        }
    }

    public void OnTriggerExit(Collider other)
    {
        if (other.Get<NPCAgent>() is { } agent)
        {
            Forget(agent);
        }
    }

    /// <summary>An agent that is switched off or destroyed sends no exit event.</summary>
    protected override void OnStep()
    {
        while (_npcAgents.Find(static agent => !agent.SceneObject.IsActive) is { } gone)
        {
            Forget(gone);
        }
    }

    private void Forget(NPCAgent agent)
    {
        if (_npcAgents.Remove(agent) && _npcAgents.Count == 0)
        {
            EventManager<Player.CloseToNPCToggleEvent>.Invoke(new(NPCInTrigger: false));
        }
    }
}
