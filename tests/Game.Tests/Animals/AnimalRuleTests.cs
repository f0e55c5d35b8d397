/*
 * Checks the rules of animals by their numbers: harmony levels, the waiting time of a docile
 * horse, drawn and forced gene strands, treats, skills, kinship and the order of the herd. The
 * first tests build small objects by hand and compare one result. The last two start a run,
 * because breeds, treats and skills are loaded through Assets and breeding needs the herd and
 * factory that Meadow gives.
 */
namespace Bramblemane.Game.Tests;

public class AnimalRuleTests
{
    /// <summary>
    /// The points of each level are what that level itself costs, so totals add up: level 1 begins
    /// at 100 and level 2 at 100 + 250 = 350. A total of 349 is therefore still level 1, and 10000
    /// stays at the last level.
    /// </summary>
    private static readonly Harmony Track = new()
    {
        LevelDatas = [.. new[] { 0, 100, 250 }.Select(points => new Harmony.HarmonyLevelData { RequiredPoints = points })],
    };

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(99, 0)]
    [InlineData(100, 1)]
    [InlineData(349, 1)]
    [InlineData(350, 2)]
    [InlineData(10000, 2)]
    public void Every_harmony_level_takes_its_own_points(int points, int level) => Assert.Equal(level, Track.GetLevelByPoints(points));

    /// <summary>
    /// An old total is placed between the old thresholds, and its share of that gap is carried over
    /// to the new one. 100 lies halfway from 50 to 150, so it becomes level 1 with half of 250,
    /// which is 125. A total below zero counts as nothing.
    /// </summary>
    [Theory]
    [InlineData(-10, 0, 0)]
    [InlineData(100, 1, 125)]
    [InlineData(150, 2, 0)]
    [InlineData(200, 2, 250)]
    public void An_old_total_keeps_its_level_and_its_share_of_the_next(int total, int level, int points) => Assert.Equal(
        (level, points),
        new OldHarmonyLevelDataContainer { Harmony = Track, OldLevelReputationRequirements = [0, 50, 150] }.GetLevelAndReputation(total));

    /// <summary>
    /// Part of a minute is dropped, so 2.75 gives 2. An endless setting is cut to 52,560,000
    /// minutes, a hundred years of 365 days, which still fits into ticks.
    /// </summary>
    [Theory]
    [InlineData(2.75f, 2)]
    [InlineData(float.PositiveInfinity, 52_560_000)]
    public void A_docile_horse_waits_whole_minutes(float minutes, long waited) => Assert.Equal(
        waited * TimeSpan.TicksPerMinute,
        new HorseManager { Settings = new() { DocileStateMinTimeMinutes = minutes } }.GetHorseDocileMinTimeTicks());

    [Fact]
    public void Strands_are_drawn_by_the_chances_and_forced_ones_fit_the_collection()
    {
        // Chances of 0 and 1 fix the first two genes at 0 and 1, so only the third varies. Two
        // strands then make four pairs, and 200 draws make it all but certain that each turns up.
        var creator = new DNACreator { AvailableGenes = [new() { Probability = 0 }, new() { Probability = 1 }, new() { Probability = 0.5f }] };
        var drawn = Enumerable.Range(0, 200).Select(_ => creator.GenerateDNA()).Select(pair => $"{pair.DNA1} {pair.DNA2}");
        Assert.Equal(["010 010", "010 011", "011 010", "011 011"], drawn.Distinct().Order());

        // A forced strand takes the length of the gene collection: five flags are cut to three,
        // and a single flag is filled up with zeros.
        var forced = new HorseDNAOverride { HorseGeneCollection = new() { Genes = [new(), new(), new()] }, Dna1 = [true, false, true, true, true], Dna2 = [true] };
        Assert.Equal(("101", "100"), (forced.DNAPair.DNA1, forced.DNAPair.DNA2));
    }

    [Fact]
    public void Breeds_say_what_they_eat_and_leave_the_rest_to_their_tier_and_parent()
    {
        using var run = GameRun.OfGame().Step(2);
        static HorseBreed Breed(string name) => Assets.Get<HorseBreed>(name);
        static bool Eats(string breed, string treat) => Breed(breed).AcceptedTreat(Assets.Get<AssetDBEntryAsset>(treat));
        // The skill held is passed to CheckSkill of the skill needed; swapping the two would turn
        // the last assertion round.
        static bool Suffices(string held, string needed) => Assets.Get<Skill>(needed).CheckSkill(Assets.Get<Skill>(held));

        Assert.Equal((true, false, true), (Eats("Lull Cob", "Carrot"), Eats("Mutterwood Pinto", "Carrot"), Eats("Mutterwood Pinto", "Hazelnut")));
        Assert.Equal((true, false), (Eats("Hum Alpaca", "Carrot"), new HorseBreed { TreatsHates = [Assets.Get<Tag>("HazelnutBrown")] }.AcceptedTreat(Assets.Get<AssetDBEntryAsset>("Hazelnut"))));
        Assert.Equal((0.8f, "Thin horse nerves", false), (Breed("Nightjar").EatingSpeed, Breed("Nightjar").RedLightGreenLight!.Name, Breed("Nightjar").IsUndeletable));
        Assert.Equal((1.3f, "Nerves for a first lesson", true), (Breed("Lastgate Cob").EatingSpeed, Breed("Lastgate Cob").RedLightGreenLight!.Name, Breed("Lastgate Cob").IsUndeletable));
        Assert.Same(Breed("Lull Cob").DNACreator, Breed("Lastgate Cob").DNACreator);
        Assert.Equal((true, false), (Suffices("Thorntongue", "Long Leap"), Suffices("Long Leap", "Thorntongue")));
    }

    [Fact]
    public void Kinship_is_forgotten_after_four_generations_and_the_herd_ranks_by_tier_and_kind()
    {
        using var run = Meadow.Begin();
        var founder = Meadow.Own(Meadow.NewHorse());
        var line = founder;
        var mayBreed = new List<bool>();
        for (var generation = 1; generation <= 5; generation++)
        {
            // Each generation breeds the latest foal with a new, unrelated horse, so the founder
            // is the one tie that is measured.
            line = Meadow.Herd.GenerateHorseDataInstance(Meadow.Factory.BreedTameHorses(Meadow.Own(Meadow.NewHorse()), line));
            // Either order counts as permission, so a false here shows that both orders are
            // refused.
            mayBreed.Add(HorseGenealogy.CanBreed(founder.Entry, line.Entry) || HorseGenealogy.CanBreed(line.Entry, founder.Entry));
        }

        Assert.Equal([false, false, false, false, true], mayBreed);

        Array.ForEach(["Nightjar", "Hum Alpaca"], breed => Meadow.Own(Meadow.NewHorse(breed: breed)));
        Meadow.Own(Meadow.NewHorse());
        Assert.Equal(["Nightjar", "Hum Alpaca"], Meadow.Herd.GetBefriendedHorsesPointsSortedDescending().Take(2).Select(horse => horse.Name));
    }
}
