namespace Bramblemane.Game;

/// <summary>Animals go out to look for things, or their finds are collected.</summary>
public sealed class EventAnimalForagingChangedNode : FlowBaseEventManagerNode<Animal.ForagingEvent>
{
    public Input<SceneAsset> Scene;

    /// <summary>How much of the trip must be over for <see cref="OnCollected"/>.</summary>
    public int ForagePercentageReq = 10;

    /// <summary>Whether there must have been finds.</summary>
    public FilterCondition ReceivedRewards;

    public RunnerOutput OnStarted;

    /// <summary>The trip had come to its end; <see cref="OnCollected"/> runs after it.</summary>
    public RunnerOutput OnCollectedFully;

    public RunnerOutput OnCollected;

    public enum FilterCondition
    {
        Any,
        Yes,
        No,
    }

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

        if (ReceivedRewards == (ev.ReceivedRewards ? FilterCondition.No : FilterCondition.Yes))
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
