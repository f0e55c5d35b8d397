namespace Bramblemane.Game;

/// <summary>Has the rewards of a harmony level handed out when the screen is free; it does not wait for that.</summary>
public sealed class HarmonyLevelRewardNode : FlowRunnerNode
{
    public const int CurrentLevel = -1;

    private readonly Injected<HarmonyManager> _harmonyManager = new();

    public Input<Harmony> Harmony;
    public Input<int> Level = CurrentLevel;
    public RunnerOutput OnSuccess;

    [RunnerInput]
    public void Give()
    {
        _harmonyManager.Required.OpenRewardsWindow(Level.Read(), Harmony.Read() ?? throw NodeError("Harmony is not defined."));
        ExecutePort(OnSuccess);
    }
}
