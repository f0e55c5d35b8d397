namespace Bramblemane.Game;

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
