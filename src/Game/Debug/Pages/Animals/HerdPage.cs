/*
 * Draws a heading and two rows per harmony from the player's stored values, one for points and one
 * for the level. Gains in points go through the manager with boosts ignored, while losses and
 * level changes go straight to the player's harmonies.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Moves every harmony track up and down by points or levels.</summary>
public sealed class HerdPage : Page
{
    [Inject]
    private HarmonyManager _harmonyManager = null!;

    public override string Title => "Harmony";

    protected override void Setup()
    {
        var harmonies = User.Harmonies;
        foreach (var harmony in Core.Require<HorseManager>().Harmonies)
        {
            var level = harmonies.Level(harmony);
            Rows.AddHeading(harmony.HumanName);
            // The goal belongs to the next level, so at level 3 it is that of level 4. Losses
            // arrive negative and are negated: -10 removes 10.
            Rows.Add($"Points :{harmonies.Reputation(harmony)} / {harmony.GetRequiredPointsByLevel(level + 1)}")
                .Amounts(points => _harmonyManager.AddReputation(harmony, points, ignoreBoost: true), 10, 100)
                .Amounts(points => harmonies.RemoveReputation(harmony, -points), -10, -100);
            Rows.Add($"Lvl :{level} / {harmony.MaxLevel}")
                .Amounts(change => harmonies.SetLevel(harmony, level + change), -1, 1)
                .Levels(chosen => harmonies.SetLevel(harmony, chosen), 0, harmony.MaxLevel);
        }
    }
}
