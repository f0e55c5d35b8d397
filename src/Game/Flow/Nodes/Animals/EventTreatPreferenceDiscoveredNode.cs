/*
 * Sorts a discovery into liked or disliked after filtering breed and treat. Only a breed is known
 * here, so a filter asking for age, source, friendship or personality never lets the event
 * through.
 */
namespace Bramblemane.Game;

/// <summary>The player has learnt what a breed thinks of a treat.</summary>
public sealed class EventTreatPreferenceDiscoveredNode : FlowBaseEventManagerNode<Animal.TreatPreferenceDiscoveredEvent>
{
    public AnimalFilterNode? Filter;

    public ItemFilterNode? ItemFilter;

    public RunnerOutput OnLearnLike;

    public RunnerOutput OnLearnDislike;

    protected override void HandleEvent(Animal.TreatPreferenceDiscoveredEvent ev)
    {
        if (Filter?.RunFilter(ev.Breed) != false && ItemFilter?.RunFilter(ev.Treat) != false)
        {
            ExecutePort(ev.IsAcceptedTreat ? OnLearnLike : OnLearnDislike);
        }
    }
}
