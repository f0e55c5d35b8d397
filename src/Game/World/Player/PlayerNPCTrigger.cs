namespace Bramblemane.Game;

/// <summary>Tells when somebody comes near whom the player's companion shies away from.</summary>
public sealed class PlayerNPCTrigger : Component, ITriggerListener
{
    /// <summary>Once for each of an agent's colliders.</summary>
    private readonly List<NPCAgentInteractable> _npcAgents = [];

    public void OnTriggerEnter(Collider other)
    {
        if (other.Get<NPCAgentInteractable>() is not { CanSeePlayerCompanion: false } agent)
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
        if (other.Get<NPCAgentInteractable>() is { } agent && _npcAgents.Remove(agent) && _npcAgents.Count == 0)
        {
            EventManager<Player.CloseToNPCToggleEvent>.Invoke(new(NPCInTrigger: false));
        }
    }
}
