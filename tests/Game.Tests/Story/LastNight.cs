/*
 * Plays the last night as steps chained on a GameRun: lamps, her approach, stepping aside, then
 * the cutscene through to the kitchen at Lastgate. The order matters, as each step begins where
 * the one before stopped, and pictures are timed by counting 60 steps to a second.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The last night, beat by beat, from the moment that the player stands before the stone.</summary>
internal static class LastNight
{
    private const int Second = 60;

    public static WaryApproach Approach => SceneLoader.FindAll<WaryApproach>(inactiveToo: true).Single();

    public static GameRun WatchTheLamps(this GameRun run) => run
        .Step(2 * Second).Picture("night 01 dusk")
        .Step(18 * Second).Picture("night 02 seven lamps")
        .Step(3 * Second).Picture("night 03 not helping").Do(StoryVerbs.ReadLines());

    public static GameRun WaitForBramblemane(this GameRun run) => run
        .StepUntil(() => Approach.Distance is > 0 and <= 10, mostSeconds: 60, "her first steps").Picture("night 04 she comes")
        .StepUntil(() => Approach.HasArrived, mostSeconds: 40, "her to come near").Step(3 * Second).Picture("night 05 step aside");

    /// <summary>
    /// Walking ends as soon as the cutscene starts, and LetGo releases the controls.
    /// </summary>
    public static GameRun StepAside(this GameRun run) =>
        run.Do(Verbs.GoTo("side", near: 0.3f).TakeWhile(_ => !Errands.Level<CutsceneManager>().IsInCutscene)).LetGo();

    public static GameRun SeeTheNightOut(this GameRun run)
    {
        var now = 0;
        // The numbers are seconds since the start, so only the difference is stepped: 3, then 8 -
        // 3 = 5, then 4.
        foreach (var second in new[] { 3, 8, 12, 20, 27, 35, 44, 48, 52, 62 })
        {
            run.Step((second - now) * Second).Picture($"night 06 second {second:00}");
            now = second;
        }

        run.Step(7 * Second).Picture("night 07 Odila").Answer(LocalizationEnum.QUEST_STILL_SORRY).Do(StoryVerbs.ReadLines());
        run.Step(3 * Second).Picture("night 08 Pappus looks").Step(9 * Second).Picture("night 09 Pappus lands");
        return run.WaitForArea("Kitchen at Lastgate");
    }
}
