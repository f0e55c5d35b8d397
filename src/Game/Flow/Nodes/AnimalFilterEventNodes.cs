namespace Bramblemane.Game;

/// <summary>Events about an animal; without a filter they answer to all animals.</summary>
public abstract class AnimalFilterEventNode<T> : FlowBaseEventManagerNode<T>
{
    public AnimalFilterNode? Filter;

    protected bool IsMeant(SceneObject? animal) => Filter is null || (animal is not null && Filter.RunFilter(animal));
}

/// <summary>Another horse or companion is the active one now.</summary>
public sealed class EventAnimalActiveChangedNode : AnimalFilterEventNode<Animal.ActiveChangedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.ActiveChangedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>An animal has joined the player's own.</summary>
public sealed class EventAnimalAddedNode : AnimalFilterEventNode<Animal.AddedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.AddedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A wild animal has become a friend.</summary>
public sealed class EventAnimalBefriendedNode : AnimalFilterEventNode<Animal.BefriendEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.BefriendEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A wild animal has had enough of the player.</summary>
public sealed class EventAnimalBefriendingFailedNode : AnimalFilterEventNode<Animal.BefriendingFailedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.BefriendingFailedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>An animal is about to be released.</summary>
public sealed class EventAnimalDeletedNode : FlowBaseEventManagerNode<Animal.DeletedEvent>
{
    public AnimalFilterNode? Filter;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.DeletedEvent ev)
    {
        if (Filter?.RunFilter(ev.AnimalId) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}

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
        if (ItemFilter?.RunFilter(ev.Item) != false && IsMeant(ev.Animal))
        {
            ExecutePort(ev.Type == Animal.ChangedCustomizationEvent.ChangeType.Set ? OnSet : OnRemoved);
        }
    }
}

/// <summary>The friendship with an animal has grown by a level.</summary>
public sealed class EventAnimalFriendshipLevelUpNode : AnimalFilterEventNode<Animal.FriendshipChanged>
{
    public RunnerOutput OnEvent;

    [Output]
    public SceneObject? Animal => GetEventData().Animal;

    [Output]
    public int CurrentLevel => GetEventData().ToLevel;

    protected override void HandleEvent(Animal.FriendshipChanged ev)
    {
        if (ev.DidLevelUp && IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A mark shows where the animal grows afraid.</summary>
public sealed class EventAnimalScaredIndicatorPopupNode : AnimalFilterEventNode<Animal.AnimalScaredIndicatorPopupEvent>
{
    public IndicatorAlignment Alignment = IndicatorAlignment.Any;

    public RunnerOutput OnEvent;

    public enum IndicatorAlignment
    {
        Left = 0,
        Center = 1,
        Right = 2,
        Any = 1000,
    }

    protected override void HandleEvent(Animal.AnimalScaredIndicatorPopupEvent ev)
    {
        if ((Alignment == IndicatorAlignment.Any || (int)Alignment == ev.IndicatorIndex) && IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player comes so near to a wild animal that it can be befriended, or leaves it.</summary>
public sealed class EventAnimalZoneInteractionNode : AnimalFilterEventNode<Player.PlayerInAnimalSphereEvent>
{
    public RunnerOutput OnEnter;

    public RunnerOutput OnExit;

    protected override void HandleEvent(Player.PlayerInAnimalSphereEvent ev)
    {
        if (IsMeant(ev.Animal.SceneObject))
        {
            ExecutePort(ev.HasEntered ? OnEnter : OnExit);
        }
    }
}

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

/// <summary>Animals go out to look for things, or their finds are collected.</summary>
public sealed class EventAnimalForagingChangedNode : FlowBaseEventManagerNode<Animal.ForagingEvent>
{
    public Input<SceneAsset> Scene;

    /// <summary>How much of the trip must be over for <see cref="OnCollected"/>.</summary>
    public int ForagePercentageReq = 10;

    /// <summary>Whether there must have been finds; left out, it does not matter.</summary>
    public bool? ReceivedRewards;

    public RunnerOutput OnStarted;

    /// <summary>The trip had come to its end; <see cref="OnCollected"/> runs after it.</summary>
    public RunnerOutput OnCollectedFully;

    public RunnerOutput OnCollected;

    protected override void HandleEvent(Animal.ForagingEvent ev)
    {
        if (Scene.Read() is { } scene && scene != ev.Scene)
        {
            return;
        }

        if (ev.Started)
        {
            ExecutePort(OnStarted);
            return;
        }

        if (ReceivedRewards is { } received && received != ev.ReceivedRewards)
        {
            return;
        }

        if (ev.ForageDonePercent == 1)
        {
            ExecutePort(OnCollectedFully);
        }

        if (ev.ForageDonePercent * 100 >= ForagePercentageReq)
        {
            ExecutePort(OnCollected);
        }
    }
}
