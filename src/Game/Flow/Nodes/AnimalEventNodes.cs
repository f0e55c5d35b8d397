namespace Bramblemane.Game;

/// <summary>The player begins to befriend an animal, or is done with it.</summary>
public sealed class EventToggleBefriendingMenuNode : FlowBaseEventManagerNode<Animal.ToggleBefriending>
{
    public RunnerOutput OnToggledOn;
    public RunnerOutput OnToggledOff;

    protected override void HandleEvent(Animal.ToggleBefriending ev) => ExecutePort(ev.Befriending ? OnToggledOn : OnToggledOff);
}

/// <summary>The bar of a new friendship has reached one of its dots.</summary>
public sealed class EventBefriendingBarLevelDotReachedNode : FlowBaseEventManagerNode<BefriendingScene.NewLevelDotReached>
{
    public const int AnyLevel = -1;

    public Harmony? Harmony;

    /// <summary>Whether the dot must begin a new tier; left out, it does not matter.</summary>
    public bool? NewTier;

    public int Level;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.NewLevelDotReached ev)
    {
        if ((Harmony is null || Harmony == ev.Harmony)
            && (Level == AnyLevel || Level == ev.Level)
            && (NewTier is null || NewTier == ev.NewTierReached))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The bar of a new friendship is shown.</summary>
public sealed class EventBefriendingBarVisualizedNode : FlowBaseEventManagerNode<BefriendingScene.BefriendingBarVisualized>
{
    public Harmony? Harmony;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.BefriendingBarVisualized ev)
    {
        if (Harmony is null || Harmony == ev.Harmony)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The scene that seals a new friendship begins or ends.</summary>
public sealed class EventOnBefriendingSceneToggleNode : FlowBaseEventManagerNode<BefriendingScene.OnBefriendingScene>
{
    /// <summary>Undefined stands for both.</summary>
    public BefriendingScene.BefriendingSceneToggle RequiredSceneToggle;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(BefriendingScene.OnBefriendingScene ev)
    {
        if (RequiredSceneToggle == BefriendingScene.BefriendingSceneToggle.Undefined || RequiredSceneToggle == ev.BefriendingSceneToggle)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>An animal has eaten what lay in its way.</summary>
public sealed class EventFinishedEatingBaitNode : FlowBaseEventManagerNode<Horse.FinishedEatingBait>
{
    public Species? Species;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.FinishedEatingBait ev)
    {
        if (Species is null || Species == ev.Species)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player rides another horse from now on.</summary>
public sealed class EventHorseActiveChangedNode : FlowBaseEventManagerNode<Horse.SetActiveEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.SetActiveEvent ev) => ExecutePort(OnEvent);
}

/// <summary>A foal is on its way to a grown horse.</summary>
public sealed class EventFoalDevelopmentNode : FlowBaseEventManagerNode<Horse.FoalDevelopmentEvent>
{
    public RunnerOutput OnFetusCreated;
    public RunnerOutput OnFoalBorn;
    public RunnerOutput OnFoalPickedUp;
    public RunnerOutput OnFoalGrownUp;

    protected override void HandleEvent(Horse.FoalDevelopmentEvent ev) => ExecutePort(ev.FoalState switch
    {
        HorseManager.DevelopmentState.Fetus => OnFetusCreated,
        HorseManager.DevelopmentState.FoalUnclaimed => OnFoalBorn,
        HorseManager.DevelopmentState.FoalClaimed => OnFoalPickedUp,
        _ => OnFoalGrownUp,
    });
}

/// <summary>The player gets into the saddle or out of it.</summary>
public sealed class EventMountChangedNode : FlowBaseEventManagerNode<Player.ChangedMountEvent>
{
    public RunnerOutput OnMounted;
    public RunnerOutput OnUnmounted;

    protected override void HandleEvent(Player.ChangedMountEvent ev) =>
        ExecutePort(ev.Type == Player.ChangedMountEvent.ChangedType.Mounted ? OnMounted : OnUnmounted);
}

/// <summary>A harmony has reached a level.</summary>
public sealed class EventHarmonyLevelChangedNode : FlowBaseEventManagerNode<Harmony.LevelChangedEvent>
{
    public const int Undefined = -1;

    public Input<Harmony> Harmony;
    public Input<int> Level = Undefined;
    public RunnerOutput OnEvent;

    [Output]
    public int PreviousLevel => GetEventData().PrevLevel;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.LevelChangedEvent ev)
    {
        if ((Harmony.Read() is not { } harmony || harmony == ev.Harmony) && (Level.Read() is var level && (level == Undefined || level == ev.Level)))
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>The player has received what a level of a harmony gives.</summary>
public sealed class EventHarmonyRewardsReceivedNode : FlowBaseEventManagerNode<Harmony.RewardsReceived>
{
    public const int Undefined = -1;

    public Input<Harmony> Harmony;
    public Input<int> Level = Undefined;
    public RunnerOutput OnReceived;

    [Output]
    public int CurrentLevel => GetEventData().Level;

    protected override void HandleEvent(Harmony.RewardsReceived ev)
    {
        if ((Harmony.Read() is not { } harmony || harmony == ev.Harmony) && (Level.Read() is var level && (level == Undefined || level == ev.Level)))
        {
            ExecutePort(OnReceived);
        }
    }
}
