/*
 * Checks flow graphs that give and take items, change clothes, teach recipes, unlock homestead
 * ground and read outside values. The tests note counts or subscribe to events first, run a graph
 * in a Workshop of their own, then compare the player's state with what was noted. Where a graph
 * has to wait for the player, Start and a few steps come before the awaited act, and Finish after
 * it.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class ItemNodeTests
{
    [Fact]
    public void Graphs_fill_the_pockets_lay_things_down_and_dress_the_rider()
    {
        using var workshop = new Workshop();
        var (apple, hat, coins) = (Workshop.ItemCalled("Windfall apple"), Workshop.ItemCalled("Felt hat"), Owner.Currency.Soft);

        workshop.Play("Workshop Pockets");
        Assert.Equal((3, coins + 94), (Owner.Items.NumberOfItem(apple), Owner.Currency.Soft));
        // The fourth apple is the one laid down at the post: the rider has to walk there before
        // the count goes from 3 to 4.
        workshop.Run.GoTo(workshop["post"], near: 0.6f).Step(30);
        Assert.Equal(4, Owner.Items.NumberOfItem(apple));

        workshop.Play("Workshop Wardrobe");
        Assert.Equal((1, false), (Owner.Items.NumberOfItem(hat), Owner.Items.HasItem(Workshop.ItemCalled("Storm cap"))));
        Assert.Equal(hat, Owner.Customization.GetCustomization(Assets.Get<Tag>("Hat")));
    }

    [Fact]
    public void A_graph_teaches_a_recipe_tops_up_its_ingredients_and_stops_a_find()
    {
        using var workshop = new Workshop();
        var apple = Workshop.ItemCalled("Windfall apple");
        var respawned = new List<string>();
        using var listener = new Listener<ItemRespawn.ItemRespawnEvent>(ev => respawned.Add(ev.ItemId));
        // Topping up fills to two and takes nothing away: with 0 apples the graph must leave 2,
        // with 5 it must leave 5.
        var needed = Math.Max(2, Owner.Items.NumberOfItem(apple));

        workshop.Play("Workshop Kitchen");

        Assert.Equal((1, needed), (Owner.Items.NumberOfItem(Workshop.ItemCalled("Recipe: Apple flapjack")), Owner.Items.NumberOfItem(apple)));
        Assert.True(Owner.Spawns.HasItemChangedActive(apple.Id));
        Assert.Equal([apple.Id], respawned);
    }

    [Fact]
    public void A_graph_unlocks_ground_and_waits_for_what_is_placed_there()
    {
        using var workshop = new Workshop();
        var plot = Assets.Get<GridData>("Workshop Plot");
        var resets = 0;
        using var listener = new Listener<Homestead.ResetHomesteadAnimals>(_ => resets++);

        workshop.Start("Workshop Homestead").Run.Step(5);
        // The ground is open but no reset has come yet, which shows that the graph is waiting for
        // the hay placed next.
        Assert.Equal((true, 0), (Owner.Homestead.IsGridUnlocked(plot), resets));
        Owner.Homestead.AddItemToGrid(plot.Id, Workshop.ItemCalled("Meadow hay").Id, default, 0);
        workshop.Finish();
        Assert.Equal(1, resets);
    }

    [Fact]
    public void A_graph_reads_the_link_of_the_start_and_the_numbers_of_the_server()
    {
        using var workshop = new Workshop(new RunOptions { Link = "bramblemane://workshop" });
        var notes = new List<string>();
        // A named function rather than a lambda, so that the same handler can be taken off the
        // event again below.
        void Note(AnalyticsEvent written) => notes.Add(written.Name);
        AnalyticsLog.Written += Note;

        // Published numbers arrive as text and are shown as whole ones: "12" gives 12 and "1.5"
        // gives 1. The value is set before each play because the graph reads it while running.
        foreach (var (published, expected) in new[] { ("12", "Round 12 of 7"), ("1.5", "Round 1 of 7") })
        {
            Core.Get<BackendManager>()!.TitleData["workshop_round"] = published;
            workshop.Play("Workshop Outside");
            Assert.Equal(expected, Workshop.Word);
        }

        AnalyticsLog.Written -= Note;
        Assert.Contains("workshop_visited", notes);
    }
}
