/*
 * Checks which animals AnimalFilterNode lets through, by asking each filter about the same four
 * subjects and comparing the answers as one line of words.
 */
namespace Bramblemane.Game.Tests;

public sealed class AnimalNodeTests
{
    /// <summary>Expected are the answers for the player's horse by id and by object, for nobody's horse, and for the breed alone.</summary>
    [Fact]
    public void A_filter_fits_animals_of_the_world_of_the_player_and_whole_breeds()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" })
            .StepUntil(() => GameLevel.Instance?.ActiveHorse is not null, mostSeconds: 60)
            .ExpectErrors(2);
        var user = Core.Get<UserManager>()!.LocalUser;
        var own = GameLevel.Instance!.ActiveHorse!;
        var breed = own.HorseData.Data!.Breed;
        Assert.True(user.Animals.TryGetAnimalId(own.HorseData.Data.Entry!, out var id));
        // A second horse of the same breed that belongs to nobody, so only filters that look
        // beyond the breed can tell it from the player's own.
        var wild = GameLevel.Instance.SceneObject.Get<HorseFactoryManager>()!
            .CreateTameHorse(HorseDataInstance.NewExample(breed), own.Transform.Position, Quaternion.Identity);

        foreach (var (filter, expected) in new (AnimalFilterNode, string)[]
        {
            (new(), "yes yes yes yes"),
            (new() { Type = AnimalFilterNode.IsAnimalType.Mount, Species = breed.Species!, Breed = breed }, "yes yes yes yes"),
            (new() { Type = AnimalFilterNode.IsAnimalType.Companion }, "no no no no"),
            (new() { SpeciesTierCompare = NodeComparisonHelper.Comparisons.Greater, SpeciesTier = (int)breed.SpeciesTier }, "no no no no"),
            (new() { Age = AnimalFilterNode.IsAgeType.Adult }, "yes yes yes no"),
            (new() { Source = own.HorseData.Data.Entry!.Source }, "yes yes no no"),
        })
        {
            // The order of the answers is that of the words in the table. The age filter gives yes
            // yes yes no, as a breed alone has no age. No tier is greater than itself, so that
            // filter refuses all four.
            bool[] answers = [filter.RunFilter(id), filter.RunFilter(own.SceneObject), filter.RunFilter(wild.SceneObject), filter.RunFilter(breed)];
            Assert.Equal(expected, string.Join(' ', answers.Select(answer => answer ? "yes" : "no")));
        }
    }
}
