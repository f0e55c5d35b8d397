namespace Bramblemane.Game;

/// <summary>Begins whenever something happens that concerns the task whose graph this is.</summary>
public sealed class OpenTaskNode : FlowEntryNode
{
    /// <summary>When the task opens, and in every area entered while it is open.</summary>
    public RunnerOutput OnOpen;

    /// <summary>The player turns to the task's actor or objective.</summary>
    public RunnerOutput OnTurnedTo;

    /// <summary>The player enters the task's area.</summary>
    public RunnerOutput OnArrived;

    [Output]
    public AssetDBEntryAsset? Item => ((FlowGraphTaskRunner)GetFlowState()).Task.TaskItem;

    [Output]
    public ActorProfile? Actor => ((FlowGraphTaskRunner)GetFlowState()).Task.Actor;

    [Output]
    public LocalizationKey ActorName
    {
        get
        {
            var name = new LocalizationKey();
            name.SetCustom(Actor?.FullName.Trim() ?? "");
            return name;
        }
    }

    public void Open(IFlowState state) => Begin(state, OnOpen);

    public void TurnTo(IFlowState state, int number) => ContinuePort(new FlowDataNeedle<Spot>(state, new(number)), OnTurnedTo);

    public void Arrive(IFlowState state, int number) => ContinuePort(new FlowDataNeedle<Spot>(state, new(number)), OnArrived);

    /// <summary>Which of a task's several places or things a chain is about.</summary>
    public readonly record struct Spot(int Number);
}
