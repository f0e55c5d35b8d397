/*
 * Plays whole befriending attempts with a simulated player and compares the share of wins for
 * three tempers: one who stops at the ears, one who stops 0.4 seconds after the head comes up, and
 * one who does not stop for it. Wins repeats the attempt for one temper, and its local function
 * Dares tells Creep at each moment whether to walk on. The three shares run one after another in
 * the same game, so each attempt begins by returning to the clearing.
 */
using System.Globalization;
using static Bramblemane.Game.BefriendingVerbs;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

/// <summary>The first tier teaches the head, the last the ears. BRAMBLEMANE_ATTEMPTS=40 measures the shares that designers tune by.</summary>
public class DifficultyTests(ITestOutputHelper output)
{
    /// <summary>
    /// Must be at least 1, as Wins divides by it. With 2 a share can only be 0, 50 or 100.
    /// </summary>
    private static readonly int Attempts = int.Parse(Environment.GetEnvironmentVariable("BRAMBLEMANE_ATTEMPTS") ?? "2", CultureInfo.InvariantCulture);

    [Theory]
    [InlineData("Lull Cob", true, false)]
    [InlineData("Tidings Pony", true, false)]
    [InlineData("Nightjar", false, true)]
    [InlineData("Hum Alpaca", true, false)]
    [InlineData("Fog Alpaca", true, false)]
    [InlineData("Jackdaw", true, false)]
    [InlineData("Hedgepig", true, false)]
    [InlineData("Red squirrel", true, true)]
    public void Stopping_at_the_ears_always_wins(string breed, bool forgivesLateness, bool punishesHaste)
    {
        using var run = Enter();
        var (atTheEars, late, never) = (Wins(run, breed, lateBy: null), Wins(run, breed, lateBy: 0.4f), Wins(run, breed, lateBy: float.PositiveInfinity));
        output.WriteLine($"{breed}: {atTheEars} / {late} / {never} % of {Attempts}");

        // The first share must be full for each breed. The other two are checked only where the
        // flag is set; a false flag demands nothing.
        Assert.Equal(100, atTheEars);
        Assert.True(!forgivesLateness || late == 100, $"{late} % of late players win");
        Assert.True(!punishesHaste || never == 0, $"{never} % of hasty players win");
    }

    /// <param name="lateBy">Seconds for which the player walks on after the head has come up.</param>
    private static int Wins(GameRun run, string breed, float? lateBy)
    {
        var wins = 0;
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            ReturnToTheClearing();
            var animal = Meet(breed, ahead: 14);
            var (wild, lastCalm) = (animal.Wild, double.NegativeInfinity);
            // Takes the first treat with an eating time of 10 that this breed accepts, so attempts
            // are alike in length of meal; First throws if there is none.
            var treat = Assets.AllOf<AssetDBEntryAsset>()
                .First(item => item.GetComponent<AssetDBTreatComponent>() is { EatTime: 10 } && animal.HasAcceptedBait(item));
            Meadow.Owner.Items.AddItem(treat, 3);
            // While the animal is calm lastCalm follows the clock, and on an alert it stands
            // still: with a head up at 12.0 and lateBy 0.4, the player walks until 12.4. Infinity
            // leaves only CounterInterested to stop the player, and null goes by IsInterested
            // alone.
            bool Dares()
            {
                lastCalm = wild.IsAlerted ? lastCalm : Clock.Time;
                return lateBy is null ? wild.IsInterested : wild.CounterInterested > 0 && Clock.Time - lastCalm <= lateBy;
            }

            // An animal that is gone has no cut-scene.
            wild.Listen<Animal.ToggleBefriending>(toggled =>
            {
                if (!toggled.Befriending)
                {
                    animal.SceneObject.Destroy();
                }
            });
            var agent = wild.Get<NPCAgentAnimal>()!;
            run.Step(10).Do(Approach(animal)).Do(Throw(treat)).Do(Creep(animal, treat, Dares), 120);
            var isWon = agent.IsBeingAdopted;
            // Without this an attempt that merely ran out of time would count as a loss and
            // distort the share.
            Assert.True(isWon || wild.CounterFails > 0, "The attempt has neither been won nor lost.");
            wins += isWon ? 1 : 0;
            run.Step(150);
        }

        // Whole-number division rounds down, 1 of 3 giving 33, so 100 means that no attempt was
        // lost.
        return 100 * wins / Attempts;
    }
}
