namespace Bramblemane.Game;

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
