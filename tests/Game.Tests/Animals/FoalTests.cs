/*
 * Follows foals from breeding to full growth, and a paddock of twenty horses through a restart and
 * through forty seconds of wandering. Growth depends on the passing of time: PassMinutes moves the
 * clock, and a data instance generated afterwards shows the stage reached by then. The look of a
 * horse is compared as text from DescribeLook, so genes are judged by the parts that are shown.
 * The paddock tests share EnterPaddock, which starts a run from its options and lets the area
 * settle.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class FoalTests : PlayerTests
{
    [Fact]
    public void A_foal_is_born_named_and_grows_up_with_a_trait_of_each_parent()
    {
        using var run = Begin();
        var stages = new List<HorseManager.DevelopmentState>();
        var claims = 0;
        using var listener = new Listener<Horse.FoalDevelopmentEvent>(development => stages.Add(development.FoalState));
        // Both parents have two equal strands, so there is no chance in the foal: it gets 10100
        // and 00110. One copy is enough for the chestnut body of the mother and the long mane of
        // the father, while blue eyes take the copies of both.
        var (mother, father) = (Own(NewHorse("10100", "10100")), Own(NewHorse("00110", "00110")));
        var entry = Factory.BreedTameHorses(mother, father);
        // Claimed too early: no window opens, and the callback must not be counted later, as the
        // test waits for exactly one claim.
        Factory.ClaimFoal(() => claims++);
        // Just short of the birth; the next 0.2 minutes take the time past ten.
        PassMinutes(9.9);
        run.Step(2);
        Assert.Equal((0, 1), (Screens.NumWindowsOpen, stages.Count));

        var newborn = AfterMinutes(0.2);
        Horse[] family = [Place(mother, -2.6f, 0), newborn, Place(father, 1.6f, 5)];
        run.Step(20);
        Assert.Equal(
            [
                "Chestnut body, Blue horse eyes, Short horse mane, Slim horse tail",
                "Chestnut body, Blue horse eyes, Long horse mane, Slim horse tail",
                "Bay body, Blue horse eyes, Long horse mane, Slim horse tail",
            ],
            family.Select(DescribeLook));
        Assert.Equal("Cob foal model", newborn.HorseData.Parts!.SceneObject.Name);

        var hearts = newborn.Transform.Find("in love")!.SceneObject;
        // Activating a newborn shows its hearts and doesn't mount it. They are there after 100
        // steps and gone after 130.
        newborn.NPCAgent.Activate();
        run.Step(100).Picture("foal and parents");
        Assert.Equal((false, true), (Rider.Horse.IsMounted, hearts.ActiveSelf));
        run.Step(30);
        Assert.False(hearts.ActiveSelf);

        Factory.ClaimFoal(() => claims++);
        run.Step(40).Tap(LocalizationEnum.NAMING_CHOOSE).Step(40).Tap(LocalizationEnum.APP_YES).StepUntil(() => claims == 1).Step();
        Assert.NotEmpty(entry.Name);
        // The claim removes the newborn from the world, so the foal has to be placed anew from its
        // entry.
        Assert.False(newborn.IsAlive());

        var young = AfterMinutes(0);
        var grown = AfterMinutes(60.1);
        Assert.Equal((false, "Cob model"), (young.IsAlive(), grown.HorseData.Parts!.SceneObject.Name));
        // One event for each stage, in the order of the enum: a skipped, repeated or swapped stage
        // fails here.
        Assert.Equal(Enum.GetValues<HorseManager.DevelopmentState>(), stages);

        // Time has to pass before the data is generated, because the instance is made for the
        // stage at that moment.
        Horse AfterMinutes(double minutes)
        {
            PassMinutes(minutes);
            run.Step(2);
            return Place(Herd.GenerateHorseDataInstance(entry), 0.2f, -1.2f);
        }
    }

    [Fact]
    public void Twenty_horses_of_chance_genes_differ_and_are_the_same_after_a_restart()
    {
        var options = new RunOptions { SceneName = "Paddock", ProfileFolder = NewFolder() };
        string[] before;
        using (var run = EnterPaddock(options))
        {
            // The paddock is filled to twenty, six of them foals, although the owner has one horse
            // so far.
            Assert.Equal((20, 6), (SceneLoader.FindAll<Horse>().Count(), SceneLoader.FindAll<FoalController>().Count()));
            Assert.Single(Owner.Horses.Befriended);
            run.Step(30).Picture("paddock");
            // Each round adds at least the two parents, so the count can pass twenty; Take below
            // cuts the herd to the size that the paddock shows.
            while (Owner.Horses.Befriended.Count < 20)
            {
                var breed = Herd.Breeds[Owner.Horses.Befriended.Count % Herd.Breeds.Count];
                var (mother, father) = (Own(HorseDataInstance.NewExample(breed)), Own(HorseDataInstance.NewExample(breed)));
                Factory.BreedTameHorses(mother, father);
            }

            var herd = Owner.Horses.Befriended.Take(20).Select(Herd.GenerateHorseDataInstance);
            before = [.. herd.Select(horse => Factory.CreateTameHorse(horse, Vector3.Zero, Quaternion.Identity)).Select(Describe).Order()];
            // The first run must have saved before it is closed, since the second reads the herd
            // from the same profile folder.
            run.StepUntil(() => Core.Get<StorageManager>()!.IsSaved, what: "saving");
        }

        using var nextStart = EnterPaddock(options with { TestStart = new DateTime(2026, 3, 14, 10, 30, 0, DateTimeKind.Utc) });
        var horses = SceneLoader.FindAll<Horse>().ToArray();
        nextStart.Step(30).Picture("paddock after a restart");
        // Sorted on both sides, so what counts is the same ids, breeds and looks, not the order in
        // which the horses are found.
        Assert.Equal(before, horses.Select(Describe).Order());
        Assert.InRange(horses.Select(DescribeLook).Distinct().Count(), 8, 20);
    }

    [Fact]
    public void A_herd_wanders_within_its_fence_and_nobody_slides_along_while_grazing()
    {
        using var run = EnterPaddock(new RunOptions { SceneName = "Paddock" });
        var horses = SceneLoader.FindAll<Horse>().ToArray();
        var began = horses.Select(horse => horse.Transform.Position).ToArray();
        var fastestGrazer = 0f;
        for (var step = 0; step < 40 * Clock.StepsPerSecond; step++)
        {
            run.Step();
            // Appending the old value keeps the highest speed so far and saves Max from an empty
            // list in steps where no horse is grazing.
            fastestGrazer = horses.Where(horse => horse.Anims.IsInLooping).Select(horse => horse.Get<NavigationAgent>()!.Velocity.Length()).Append(fastestGrazer).Max();
        }

        run.Picture("paddock later");
        Assert.InRange(fastestGrazer, 0, 0.5f);
        Assert.All(horses, horse => Assert.True(horse.Transform.Position is { X: > -16 and < 16, Z: > -12 and < 11 }));
        // Counts the horses now more than 1 from where they began: at least 15 of the 20 must have
        // moved, so a herd that stands still can't pass.
        Assert.InRange(horses.Zip(began).Count(pair => Vector3.Distance(pair.First.Transform.Position, pair.Second) > 1), 15, 20);
    }

    private static string Describe(Horse horse) => $"{horse.HorseData.Data!.Entry!.Id} {horse.HorseData.Data.Breed.Name}: {DescribeLook(horse)}";

    private static GameRun EnterPaddock(RunOptions options) => GameRun.OfStart(options)
        .WaitForArea()
        .Step(5);
}
