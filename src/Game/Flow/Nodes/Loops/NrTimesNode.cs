namespace Bramblemane.Game;

/// <summary>Goes another way the first time, the second time and so on, and one way every time after that.</summary>
public sealed class NrTimesNode : FlowRunnerNode
{
    private readonly Injected<StorageParametersManager> _storageParametersManager = new();

    public RunnerOutput[] OnTime = [];
    public RunnerOutput OtherTimes;

    /// <summary>Counts there if set, so that the count can outlive the runner.</summary>
    public Input<StorageParameterInt> Parameter;

    [RunnerInput]
    public void OnRun()
    {
        var times = CountUp();
        ExecutePort(times >= 0 && times < OnTime.Length ? OnTime[times] : OtherTimes);
    }

    private int CountUp()
    {
        if (Parameter.Read() is { } parameter && _storageParametersManager.Get is { } storage)
        {
            var stored = storage.GetValueOrDefault(parameter);
            storage.SetValue(parameter, stored + 1);
            return stored;
        }

        var counters = GetFlowState().GetBlackboard<Blackboard>().Counters;
        var times = counters.GetValueOrDefault(this);
        counters[this] = times + 1;
        return times;
    }

    public sealed class Blackboard : FlowBlackboard
    {
        public Dictionary<NrTimesNode, int> Counters { get; } = [];
    }
}
