namespace Bramblemane.Game;

/// <summary>The player emptied a container. Only its own tags count, not what they stand below.</summary>
public sealed class EventContainerLootedNode : FlowBaseEventManagerNode<Player.PlayerLootedContainer>
{
    public Input<Tag> LootContainerTag;
    public RunnerOutput OnLooted;

    protected override void HandleEvent(Player.PlayerLootedContainer ev)
    {
        if (LootContainerTag.Read() is not { } tag || ev.Tags.Contains(tag))
        {
            ExecutePort(OnLooted);
        }
    }
}
