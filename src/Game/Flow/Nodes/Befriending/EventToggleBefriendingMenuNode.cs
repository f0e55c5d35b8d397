namespace Bramblemane.Game;

/// <summary>The player begins to befriend an animal, or is done with it.</summary>
public sealed class EventToggleBefriendingMenuNode : FlowBaseEventManagerNode<Animal.ToggleBefriending>
{
    public RunnerOutput OnToggledOn;
    public RunnerOutput OnToggledOff;

    protected override void HandleEvent(Animal.ToggleBefriending ev) => ExecutePort(ev.Befriending ? OnToggledOn : OnToggledOff);
}
