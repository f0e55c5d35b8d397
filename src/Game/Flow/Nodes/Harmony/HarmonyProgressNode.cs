namespace Bramblemane.Game;

/// <summary>Tests or sets a fixed level of a fixed harmony.</summary>
public sealed class HarmonyProgressNode : FlowRunnerNode
{
    [Required]
    public Harmony Harmony = null!;

    /// <summary>Undefined is the highest level for <see cref="Has"/>, and the lowest for <see cref="ChangeTo"/>.</summary>
    public HorseHarmonyTier Level;

    [Output]
    public bool Has => User.Harmonies.Level(Harmony) >= (Level == HorseHarmonyTier.Undefined ? Harmony.MaxLevel : (int)Level);

    [Output]
    public new bool Equals => User.Harmonies.Level(Harmony) == (int)Level;

    [RunnerInput]
    public void ChangeTo() => User.Harmonies.SetLevel(Harmony, (int)Level);
}
