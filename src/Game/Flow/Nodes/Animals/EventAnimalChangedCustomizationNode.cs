/*
 * Sends a change of accessory to OnSet or OnRemoved once both item and animal pass their filters.
 */
namespace Bramblemane.Game;

/// <summary>An accessory was put on an animal or taken off.</summary>
public sealed class EventAnimalChangedCustomizationNode : AnimalFilterEventNode<Animal.ChangedCustomizationEvent>
{
    public ItemFilterNode? ItemFilter;

    public RunnerOutput OnSet;

    public RunnerOutput OnRemoved;

    [Output]
    public AssetDBEntryAsset Item => GetEventData().Item;

    [Output]
    public Tag Slot => GetEventData().Slot;

    protected override void HandleEvent(Animal.ChangedCustomizationEvent ev)
    {
        // A missing item filter gives null, which is not false, so every item passes.
        if (ItemFilter?.RunFilter(ev.Item) != false && IsMeant(ev.Animal))
        {
            ExecutePort(ev.Type == Animal.ChangedCustomizationEvent.ChangeType.Set ? OnSet : OnRemoved);
        }
    }
}
