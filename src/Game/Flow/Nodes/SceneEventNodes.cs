namespace Bramblemane.Game;

/// <summary>The player travels; each end of the way counts only if it is named.</summary>
public sealed class EventAreaNode : FlowBaseEventManagerNode<Scenes.ChangedEvent>
{
    public Input<SceneAsset> From;
    public Input<SceneAsset> To;

    /// <summary>The old area still stands.</summary>
    public RunnerOutput OnWillChange;

    /// <summary>The new area stands, behind the loading screen.</summary>
    public RunnerOutput OnLoaded;

    /// <summary>The player sees the new area.</summary>
    public RunnerOutput OnChanged;

    protected override void HandleEvent(Scenes.ChangedEvent ev)
    {
        if ((From.Read() is { } from && from != ev.From) || (To.Read() is { } to && to != ev.To))
        {
            return;
        }

        switch (ev.Type)
        {
            case Scenes.ChangedEvent.EventType.WillChange:
                ExecutePort(OnWillChange);
                break;
            case Scenes.ChangedEvent.EventType.Loaded:
                ExecutePort(OnLoaded);
                break;
            case Scenes.ChangedEvent.EventType.Complete:
                ExecutePort(OnChanged);
                break;
        }
    }
}

/// <summary>A scene was added to the area or taken away.</summary>
public sealed class EventAdditiveSceneNode : FlowBaseEventManagerNode<Scenes.AdditiveChangedEvent>
{
    [Required]
    public Input<SceneLinkAsset> Scene;

    public RunnerOutput OnLoaded;
    public RunnerOutput OnUnloaded;

    protected override void HandleEvent(Scenes.AdditiveChangedEvent ev)
    {
        if (Scene.Read() == ev.Scene)
        {
            ExecutePort(ev.Type == Scenes.AdditiveChangedEvent.EventType.Loaded ? OnLoaded : OnUnloaded);
        }
    }
}

/// <summary>The world comes into full view or is covered.</summary>
public sealed class EventGameModeNode : FlowBaseEventManagerNode<UI.ScreenFreeEvent>
{
    public RunnerOutput OnGame;
    public RunnerOutput OnNotGame;

    protected override void HandleEvent(UI.ScreenFreeEvent ev) => ExecutePort(ev.IsFree ? OnGame : OnNotGame);
}

/// <summary>The map of the area opens or closes.</summary>
public sealed class EventLevelMapNode : FlowBaseEventManagerNode<LevelMap.LevelMapEvent>
{
    public RunnerOutput Open;
    public RunnerOutput Close;

    protected override void HandleEvent(LevelMap.LevelMapEvent ev) => ExecutePort(ev.Open ? Open : Close);
}

/// <summary>The map of the whole country opens or closes.</summary>
public sealed class EventOverworldNode : FlowBaseEventManagerNode<Scenes.OverworldMapChangedEvent>
{
    public RunnerOutput OnOpen;
    public RunnerOutput OnClose;

    protected override void HandleEvent(Scenes.OverworldMapChangedEvent ev) => ExecutePort(ev.Opened ? OnOpen : OnClose);
}

/// <summary>A window opens or closes.</summary>
public sealed class EventWindowChangedNode : FlowBaseEventManagerNode<UI.WindowChangedEvent>
{
    public Input<WindowHandle> Window;

    /// <summary>Every window counts.</summary>
    public Input<bool> Any;

    public RunnerOutput OnOpened;
    public RunnerOutput OnClosed;

    protected override void HandleEvent(UI.WindowChangedEvent ev)
    {
        if (!Any.Read() && Window.Read() != ev.Window)
        {
            return;
        }

        switch (ev.Type)
        {
            case UI.WindowChangedEvent.EventType.Opened:
                ExecutePort(OnOpened);
                break;
            case UI.WindowChangedEvent.EventType.Closed:
                ExecutePort(OnClosed);
                break;
        }
    }
}

/// <summary>Day breaks or night falls in the world.</summary>
public sealed class EventTimeOfDayChangedNode : FlowBaseEventManagerNode<GameTimeOfDay.ChangedEvent>
{
    public RunnerOutput ToDayTime;
    public RunnerOutput ToNightTime;

    protected override void HandleEvent(GameTimeOfDay.ChangedEvent ev) => ExecutePort(ev.ToDayTime ? ToDayTime : ToNightTime);
}

/// <summary>A variable was written, to the same value too.</summary>
public sealed class EventStorageParameterChangedNode : FlowBaseEventManagerNode<StorageParameters.ChangedEvent>
{
    [Required]
    public Input<StorageParameter> Parameter;

    public Input<bool> Condition = true;
    public RunnerOutput OnChanged;

    protected override void HandleEvent(StorageParameters.ChangedEvent ev)
    {
        if (Condition.Read() && Parameter.Read() == ev.StorageParameter)
        {
            ExecutePort(OnChanged);
        }
    }
}

/// <summary>Something enters, leaves or touches a volume of the world.</summary>
public sealed class EventTriggerNode : FlowBaseEventManagerNode<World.TriggerEvent>
{
    /// <summary>The volume, in whatever scene.</summary>
    public ObjectReference Guid;

    /// <summary>The volume, when no <see cref="Guid"/> names it.</summary>
    public Input<SceneObject> SceneObject;

    public RunnerOutput OnTriggerEnter;
    public RunnerOutput OnTriggerExit;
    public RunnerOutput OnCollideEnter;
    public RunnerOutput OnCollideExit;

    [Output]
    public SceneObject Other => GetEventData().Other;

    protected override void HandleEvent(World.TriggerEvent ev)
    {
        if (Guid.IsAssigned ? Guid.IsTo(ev.Sender) : SceneObject.Read() == ev.Sender)
        {
            ExecutePort(ev.State switch
            {
                World.TriggerEvent.EventState.TriggerEnter => OnTriggerEnter,
                World.TriggerEvent.EventState.TriggerExit => OnTriggerExit,
                World.TriggerEvent.EventState.CollideEnter => OnCollideEnter,
                _ => OnCollideExit,
            });
        }
    }
}

/// <summary>Something makes a noise that animals may hear.</summary>
public sealed class EventNoiseNode : FlowBaseEventManagerNode<World.NoiseEvent>
{
    public NoiseType NoiseType;
    public RunnerOutput OnEvent;

    protected override void HandleEvent(World.NoiseEvent ev)
    {
        if (ev.Type == NoiseType)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A thief goes for a treat.</summary>
public sealed class EventTreatThiefNode : FlowBaseEventManagerNode<World.TreatThiefEvent>
{
    public World.TreatThiefEvent.ThiefTypes ThiefType;
    public RunnerOutput OnSuccess;
    public RunnerOutput OnMiss;
    public RunnerOutput OnIgnore;

    protected override void HandleEvent(World.TreatThiefEvent ev)
    {
        if (ev.ThiefType == ThiefType)
        {
            ExecutePort(ev.Result switch
            {
                World.TreatThiefEvent.Results.Success => OnSuccess,
                World.TreatThiefEvent.Results.Miss => OnMiss,
                _ => OnIgnore,
            });
        }
    }
}
