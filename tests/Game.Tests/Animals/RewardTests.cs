/*
 * Follows the heart that fills over a horse as its friendship grows, the reward window at a new
 * level, and the windows that announce a Harmony level and a cave. Friendship is added to the
 * horse's entry, or its event is raised by hand, and the run is then stepped to chosen moments of
 * the animation. The step counts are therefore part of the checks, and changing one can move an
 * assertion past the moment it is meant for.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class RewardTests
{
    private static readonly Vector2 Anywhere = new(300, 300);

    [Fact]
    public void A_heart_fills_above_the_horse_and_a_new_level_brings_its_reward()
    {
        using var run = Begin();
        var horse = GameLevel.Instance!.ActiveHorse!;
        // A second horse stands near, so the check of the heart's parent shows that it hangs on
        // the horse that gained the points.
        Place(NewHorse(), -4, 4);
        var heart = Gain(8);
        Assert.Equal((horse.Transform, 14f), (heart.Transform.Parent, MathF.Round(heart.ProgressBarAmount)));
        run.Step(200).Picture("heart");
        // The bar has climbed from 14 to 43 with the level unchanged, so 15 steps later the heart
        // is gone and no window has opened.
        Assert.Equal((43f, "0"), (MathF.Round(heart.ProgressBarAmount), LevelOn(heart)));
        run.Step(15);
        Assert.Equal((false, 0), (heart.IsAlive(), Screens.NumWindowsOpen));

        heart = Gain(14);
        run.Step(50);
        // The bar is read while the label still shows the old level; the window must not open
        // before the heart has reached the new one.
        Assert.Equal((87f, "0"), (MathF.Round(heart.ProgressBarAmount), LevelOn(heart)));
        Assert.Empty(SceneLoader.FindAll<AnimalFriendshipRewardWindow>());
        run.StepUntil(() => SceneLoader.FindAll<AnimalFriendshipRewardWindow>().Any(), mostSeconds: 1).Step(6).Picture("heart at a new level");
        Assert.Equal("1", LevelOn(heart));

        // A tap before the box is out is lost.
        run.Tap(Anywhere).Step(120).Picture("friendship reward");
        Assert.False(heart.IsAlive());
        Assert.Contains(Shown(), text => text.Contains("You can pet this horse now."));
        run.Tap(Anywhere).Step(20).Picture("friendship reward flies").StepUntil(() => Screens.NumWindowsOpen == 0, mostSeconds: 1);

        // No points are added here: the event alone brings up the heart, so a boost at the highest
        // level can be seen without earning it.
        EventManager<Animal.FriendshipChanged>.Invoke(new(horse.SceneObject, 5, 5, 0.2f, 0.3f, 8, IsMaxLevel: true, IsBoosting: true));
        heart = Assert.Single(SceneLoader.FindAll<FriendshipHeartIcon>());
        run.Step(120).Picture("heart with a boost");
        Assert.Equal((87f, 0), (MathF.Round(heart.ProgressBarAmount), Screens.NumWindowsOpen));
        Assert.True(heart.Transform.Find("beat/heart/boost")!.SceneObject.ActiveSelf);

        FriendshipHeartIcon Gain(int points)
        {
            Owner.Horses.AddFriendship(horse.HorseData.Data!.Entry!, points, horse.SceneObject, ignoreBoost: true);
            return Assert.Single(SceneLoader.FindAll<FriendshipHeartIcon>());
        }
    }

    /// <summary>
    /// Level 3 on the same track and level 5 on another one show that the cave needs both the track
    /// and the level.
    /// </summary>
    [Theory]
    [InlineData("Hooves", 3, false)]
    [InlineData("Hooves", 5, true)]
    [InlineData("Wool", 5, false)]
    public void A_new_tier_is_announced_and_the_cave_after_the_level_that_opens_it(string track, int level, bool opensCave)
    {
        using var run = Begin();
        Screens.OpenWindow<TierLevelUpWindow>(Assets.Get<WindowHandle>("TierLevelUpWindow"), window => window!.Setup(level, Assets.Get<Harmony>(track)));
        run.Step(30).Tap(Anywhere).Step(60).Picture($"tier {level}");
        Assert.Contains($"Harmony Level {level}", Shown());

        // The cave's notice may come only after the level's own has been tapped away, and Escape
        // then has to clear whatever is left.
        run.Tap(Anywhere).Tap(Anywhere).Step(20).Picture($"after tier {level} of {track}");
        Assert.Equal(opensCave, Shown().Contains("A cave has opened"));
        run.Press(Key.Escape);
        Assert.DoesNotContain(Shown(), text => text.Contains("cave") || text.Contains("Harmony Level"));
    }

    private static string LevelOn(FriendshipHeartIcon heart) => heart.SceneObject.GetInChildren<Label>()!.Text;

    private static string[] Shown() => [.. SceneLoader.FindAll<Label>().Select(label => label.Text)];
}
