/*
 * Tests what animals and people wear, by looking at the objects hung on their models. The horse
 * test stores shoes for an owned horse, places it, and follows what its hooves carry while other
 * items are shown as ghosts. The others check which places an alpaca offers and that the parts put
 * together for strangers match.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class AccessoryTests
{
    /// <summary>
    /// Looked up at each use: a static field could be filled before Begin has run.
    /// </summary>
    private static Tag Hooves => Assets.Get<Tag>("HorseHooves");

    [Fact]
    public void A_horse_wears_what_is_stored_also_after_something_else_was_held_against_it()
    {
        using var run = Begin();
        var instance = Own(NewHorse());
        Owner.Items.AddItem(Item("Iron shoes"));
        Owner.HorseCustomization.SetCustomization(Item("Iron shoes"), Hooves, instance.Entry!, null);
        var horse = Place(instance, -2, 1);
        var dresser = horse.HorseCustomization;
        var hooves = horse.SceneObject.GetInChildren<HorseCustomizationParts>()!.Hooves;
        var (iron, brass) = ("4 Iron shoes shape", "4 Brass shoes shape");
        Assert.Equal(iron, Worn());
        // Eight kinds of place are offered, and the one for hooves holds four positions, one for
        // each shoe counted in Worn.
        Assert.Equal((8, 4), (dresser.GetAvailableSlotPositions().Count, dresser.GetAvailableSlotPositions()[Hooves].Length));

        dresser.ShowAssetGhosts(Item("Brass shoes"));
        Assert.Equal(brass + " as ghosts", Worn());
        // Highlighting swaps the ghost material for another, so the brass shoes are listed without
        // the ghost suffix.
        dresser.UpdateAssetGhost(Hooves, highlight: true);
        Assert.Equal(brass, Worn());
        // A bonnet belongs on the head, so the hooves get their stored iron shoes back while its
        // ghost is shown.
        dresser.ShowAssetGhosts(Item("Fly bonnet"));
        Assert.Equal(iron, Worn());
        run.Step(20).Picture("ghost of a bonnet");
        dresser.HideAssetGhosts();
        Assert.Equal(iron, Worn());
        // Hiding has to remove the bonnet itself, not merely restore the shoes.
        Assert.Empty(horse.SceneObject.GetInChildren<HorseCustomizationParts>()!.HeadTop!.Children);

        dresser.Clear();
        Assert.Equal("", Worn());

        // Steps first, so that changes to the worn objects have taken effect, then counts the hoof
        // children by name and material. Four equal shoes read "4 Iron shoes shape", bare hooves
        // an empty string.
        string Worn()
        {
            run.Step();
            return string.Join(", ", hooves.SelectMany(hoof => hoof.Children)
                .CountBy(shoe => shoe.SceneObject.Name + (shoe.SceneObject.Get<Renderer>()!.SharedMaterial?.Name == "Accessory ghost" ? " as ghosts" : ""))
                .Select(kind => $"{kind.Value} {kind.Key}"));
        }
    }

    [Fact]
    public void An_alpaca_has_two_places_and_refuses_a_bonnet()
    {
        // The run is told to expect two errors, as refusing the bonnet is reported and not thrown.
        using var run = Begin().ExpectErrors(2);
        var alpaca = Factory.CreateDisplayHorse(NewHorse(breed: "Hum Alpaca"), Vector3.Zero, Quaternion.Identity, null);
        var dresser = alpaca.Get<HorseCustomization>()!;
        dresser.SetItem(Item("Fly bonnet"), Assets.Get<Tag>("HorseHeadTop"));

        Assert.Equal(["HorseTailRoot", "HorseManeDecor"], dresser.GetAvailableSlotPositions().Keys.Select(tag => tag.Name));
        Assert.Empty(alpaca.GetInChildren<HorseCustomizationParts>()!.HeadTop!.Children);
    }

    [Fact]
    public void Strangers_are_fully_dressed_and_have_a_head_that_fits_their_body()
    {
        using var run = Begin();
        var models = Enumerable.Range(0, 30).Select(_ => Assets.Get<Template>("Stranger").Instantiate().Transform.Find("model")!).ToArray();
        run.Step();
        // Assert.Single also demands that exactly one part hangs at the place, neither none nor
        // two.
        string Wears(Transform model, string place) => Assert.Single(model.Find(place)!.Children).SceneObject.Name;
        string[] lightHeads = ["Round face shape", "Merry face shape", "Curious face shape", "Thoughtful face shape"];

        // Comparing the two truths checks both directions: a light build needs one of these heads,
        // and another build must not have one.
        Assert.All(models, model => Assert.Equal(Wears(model, "body") == "Light build shape", lightHeads.Contains(Wears(model, "head"))));
        // Among 30 strangers each place must show at least two different parts, so a choice stuck
        // on one part is noticed.
        Assert.All(["body", "eyes", "hair", "shirt", "trousers", "shoes"], place => Assert.True(models.DistinctBy(model => Wears(model, place)).Count() > 1, place));
        Assert.All(models, model => Assert.Empty(model.Find("hat")!.Children));
    }

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);
}
