/*
 * Plays the first minutes of the game in one go: arrive, walk, mount, gallop to a neighbour,
 * dismount, talk, and travel to the next area and back. Each stage starts from where the last one
 * ended, so the order cannot be changed. Pictures are taken on the way, and the few assertions
 * look at speed and dismounting; otherwise a stage fails when a wait runs out.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a new player does first, by mouse alone. It is also played in a real window, of which a process has one.</summary>
public class RideTests
{
    [Fact]
    public void The_first_ride_leads_to_a_neighbour_and_into_the_next_area_and_back()
    {
        using var run = Begin().Step(30).Picture("ride-01-arrived");
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(30).Picture("ride-02-on-foot").LetGo().Step(30);

        run.TapOn(OwnHorse.SceneObject).StepUntil(() => Rider.Horse.IsMounted, mostSeconds: 2, what: "mounting");
        run.Step(36).Picture("ride-03-getting-on").Step(70).Picture("ride-04-mounted");

        // Only the first 90 parts of the ride are played, so that the speed is read in full
        // gallop. The pointer is then let go before the ride to her is begun anew.
        run.Do(Verbs.GoTo("Maud").Take(90)).Picture("ride-05-gallop");
        Assert.Equal(OwnHorse.Mover.SpeedRunning, OwnHorse.Get<NavigationAgent>()!.Velocity.Length(), 0.5f);
        run.LetGo().GoTo("Maud", near: 9);

        run.Tap(LocalizationEnum.HUD_DISMOUNT).Step(18).Picture("ride-07-getting-off").Step(70).Picture("ride-08-off");
        Assert.False(Rider.Horse.IsMounted);

        run.TalkTo("Maud").Step(30).Picture("ride-09-maud");
        run.Answer(LocalizationEnum.MAUD_HELLO_WHERE).Step(30).Picture("ride-10-answer");
        run.Answer(LocalizationEnum.MAUD_RIGHT_THANKS).Step(60);

        Travel(run, "Wornstone", "ride-11-signpost").Picture("ride-12-wornstone");
        Travel(run, "Wetfoot Meadow", "ride-13-signpost-back").Picture("ride-14-home");
    }

    /// <summary>
    /// Both ways go through a signpost, and the wait for the named area makes sure that the next
    /// talk is held in the new place.
    /// </summary>
    private static GameRun Travel(GameRun run, string area, string picture) =>
        run.TalkTo("signpost").Step(30).Picture(picture).Answer(LocalizationEnum.SIGN_GO).WaitForArea(area).Step(30);
}
