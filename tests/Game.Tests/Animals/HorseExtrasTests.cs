/*
 * Checks two extras of horses: the flowers a Gate Filly leaves on her way, and the preview that
 * turns to show a chosen part. Both are a matter of time, so each test steps the run and looks at
 * what is left afterwards.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class HorseExtrasTests
{
    [Fact]
    public void One_flower_stands_under_the_Gate_Filly_and_those_she_leaves_behind_wither()
    {
        using var run = Begin();
        Rider.Controller.TeleportTo(Beside(0, 14));
        var filly = Place(NewHorse(breed: "Gate Filly"), -5, 3);
        run.Step(120);
        var first = Assert.Single(Flowers());

        filly.Mover.SpeedType = MoverSpeedType.Running;
        // She runs 12 along one line, so that several flowers stand at once before the earlier
        // ones wither.
        filly.Mover.WalkToPosition(Beside(7, 3), out _);
        run.Step(100).Picture("flowers");
        Assert.True(Flowers().Length > 1);
        run.StepUntil(() => filly.Mover.IsStandingStill).Step(90);
        Assert.NotSame(first, Assert.Single(Flowers()));

        static FlowerTrailAnimationHandler[] Flowers() => [.. SceneLoader.FindAll<FlowerTrailAnimationHandler>()];
    }

    [Fact]
    public void A_preview_turns_to_the_side_of_a_slot_until_it_is_dragged()
    {
        using var run = GameRun.OfGame().Step(2);
        var rotator = Stage.Add("CustomizationHorseRotator: {frontSideTags: [HorseMouth], rightSideTags: [HorseTailRoot]}").Get<CustomizationHorseRotator>()!;
        var horse = rotator.DisplayTransform = SceneObject.Create("horse").Transform;
        rotator.SetRotationByTag(Assets.Get<Tag>("HorseMouth"), smoothing: false);
        Assert.Equal(-44, Turn.YawOf(horse.Forward), 0.1f);

        rotator.SetRotationByTag(Assets.Get<Tag>("HorseTailRoot"), smoothing: true);
        // This tag is on neither list of the rotator, so the call must leave the turn to -145
        // under way.
        rotator.SetRotationByTag(Assets.Get<Tag>("HorseHooves"), smoothing: false);
        run.Step(240);
        Assert.Equal(-145, Turn.YawOf(horse.Forward), 0.5f);

        rotator.SetRotationByEnum(CustomizationHorseRotator.SideOfHorseToShow.Left, smoothing: true);
        // The drag comes before the smooth turn to the left has moved anything, so the horse must
        // still stand at -145.
        rotator.OnDrag(null!);
        run.Step(30);
        Assert.Equal(-145, Turn.YawOf(horse.Forward), 0.5f);
    }
}
