namespace Bramblemane.Game;

/// <summary>Tests and changes how far the player has come with a harmony.</summary>
public sealed class HarmonyLevelNode : FlowRunnerNode
{
    private readonly Injected<HarmonyManager> _harmonyManager = new();

    public Input<Harmony> Harmony;
    public Input<int> Level;
    public Input<int> Points;
    public Input<bool> IgnoreHarmonyBoost = true;
    public NodeComparisonHelper.Comparisons Compare;

    [Output]
    public bool Is => NodeComparisonHelper.Compare(CurrentLevel, Level.Read(), Compare);

    [Output]
    public int CurrentLevel => User.Harmonies.Level(GetHarmony());

    [RunnerInput]
    public void SetLevel() => User.Harmonies.SetLevel(GetHarmony(), Level.Read());

    /// <summary>Adds them to those that the player has.</summary>
    [RunnerInput]
    public void SetPoints() => _harmonyManager.Required.AddReputation(GetHarmony(), Points.Read(), IgnoreHarmonyBoost.Read());

    private Harmony GetHarmony() => Harmony.Read() ?? throw NodeError("Harmony is not defined.");
}
