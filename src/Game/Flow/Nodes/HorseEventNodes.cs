/*
 * Starts graph chains from events about horses. The added and befriended nodes hand the event's
 * animal to ExecuteFor in their shared base, which tests it against the required traits. The
 * interaction and state nodes do their own tests: Target is resolved with the event's horse at
 * hand, and the result must be that very horse. In all of them the tests are joined by and, a
 * filter left at its neutral value lets everything through, and an event that fails is dropped
 * without running a port.
 */
namespace Bramblemane.Game;

/// <summary>Events about a new horse of the player's; small animals do not count.</summary>
public abstract class NewHorseEventNode<T> : FlowBaseEventManagerNode<T>
{
    public HorseBreed? RequiredBreed;

    public Species? RequiredSpecies;

    public SpeciesTier RequiredTier;

    public Harmony? RequiredHarmony;

    public Skill? RequiredSkill;

    public RunnerOutput OnEvent;

    protected void ExecuteFor(SceneObject animal)
    {
        // An animal without a Horse component, or a horse without data, fails here before any
        // trait is read. Breed and skill are compared with the horse itself; species, tier and
        // harmony with its breed.
        if (animal.Get<Horse>()?.HorseData.Data is { } horse
            && (RequiredBreed is null || RequiredBreed == horse.Breed)
            && (RequiredSpecies is null || RequiredSpecies == horse.Breed.Species)
            && (RequiredTier == SpeciesTier.Undefined || RequiredTier == horse.Breed.SpeciesTier)
            && (RequiredHarmony is null || RequiredHarmony == horse.Breed.Harmony)
            && (RequiredSkill is null || RequiredSkill == horse.Skill))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A horse has joined the player's own.</summary>
public sealed class EventHorseAddedNode : NewHorseEventNode<Animal.AddedEvent>
{
    protected override void HandleEvent(Animal.AddedEvent ev) => ExecuteFor(ev.Animal);
}

/// <summary>A wild horse has become a friend.</summary>
public sealed class EventHorseBefriendedNode : NewHorseEventNode<Animal.BefriendEvent>
{
    protected override void HandleEvent(Animal.BefriendEvent ev) => ExecuteFor(ev.Animal);
}

/// <summary>The player does something with a horse.</summary>
public sealed class EventHorseInteractionNode : FlowBaseEventManagerNode<Horse.InteractionEvent>
{
    private readonly Injected<UserManager> _userManager = new();

    public NodeHorseHelper.HorseType Target;

    public Horse.InteractionEvent.EventType EventType = Horse.InteractionEvent.EventType.Brush;

    public RunnerOutput OnEvent;

    [Output]
    public int AnimalId
    {
        get
        {
            // Target is resolved again from the event's horse, so a missing horse, missing data
            // and a missing entry all end in this one error.
            var entry = NodeHorseHelper.FindHorse(Target, GetEventData().Horse)?.HorseData.Data?.Entry
                ?? throw NodeError("Horse is missing a Horse Entry and can therefore not have a Animal ID");
            // A missing user manager gives the same error as an entry without an animal id.
            return _userManager.Get is { } users && users.LocalUser.Animals.TryGetAnimalId(entry, out var id)
                ? id
                : throw NodeError("Could not get Animal Id from Horse Entry.");
        }
    }

    /// <summary>The number of the emote that the player chose.</summary>
    [Output]
    public int FriendshipEventIndex => Horse.InteractionEvent.GetIntByEventType(GetEventData().Type);

    protected override void HandleEvent(Horse.InteractionEvent ev)
    {
        if (NodeHorseHelper.FindHorse(Target, ev.Horse) == ev.Horse
            && (EventType == Horse.InteractionEvent.EventType.AnyInteraction || EventType == ev.Type))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A horse does something else from now on.</summary>
public sealed class EventHorseStateChangedNode : FlowBaseEventManagerNode<Horse.ChangeStateEvent>
{
    /// <summary>
    /// Leaves a counter out of the test. Zero cannot do that, since it asks for a horse whose
    /// counter is 0.
    /// </summary>
    public const int AnyCount = -1;

    public NodeHorseHelper.HorseType Target;

    public SpeciesType SpeciesType;

    public HorseFSM.AIStates CurrentState;

    public HorseFSM.AIStates PreviousState;

    /// <summary>How often it has been curious since the player came near.</summary>
    public int CounterInterested = AnyCount;

    public int CounterAlerted = AnyCount;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.ChangeStateEvent ev)
    {
        // With CurrentState left at None, PreviousState set and CounterAlerted 2, a change to any
        // state passes if it came from PreviousState and the horse's alerted counter is exactly 2,
        // not 2 or more.
        if (NodeHorseHelper.FindHorse(Target, ev.Horse) == ev.Horse
            && (CurrentState == HorseFSM.AIStates.None || CurrentState == ev.State)
            && (PreviousState == HorseFSM.AIStates.None || PreviousState == ev.FromState)
            && (CounterInterested == AnyCount || CounterInterested == ev.Horse.Wild.CounterInterested)
            && (CounterAlerted == AnyCount || CounterAlerted == ev.Horse.Wild.CounterAlerted)
            && (SpeciesType == SpeciesType.Undefined || SpeciesType == ev.Horse.Species.SpeciesType))
        {
            ExecutePort(OnEvent);
        }
    }
}
