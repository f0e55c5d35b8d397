/*
 * Shows level and points of the season and passes the buttons on to its manager, or leaves a
 * single line of text when the manager has not been initialized.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Moves the player along the running season.</summary>
public sealed class AdventurePassPage : Page
{
    public override string Title => "Adventure Pass";

    protected override void Setup()
    {
        var season = Core.Require<AdventurePassManager>();
        if (!season.HasInitialized)
        {
            Rows.AddText("No season is running.");
            return;
        }

        Rows.Add($"Level: {season.CurrentLevel} / {season.MaxLevel}")
            .Button("Complete level", season.CompleteCurrentLevel)
            .Button("Level down", season.DebugLevelDown);
        // Resetting adds the negative of the points held at the click, so 250 points lead to
        // AddPoints(-250).
        Rows.Add($"Points: {season.CurrentPoints} / {season.CurrentPassLevel.PointsToNextLevel}")
            .Amounts(season.AddPoints, 100, 400)
            .Button("Reset points", () => season.AddPoints(-season.CurrentPoints));
    }
}
