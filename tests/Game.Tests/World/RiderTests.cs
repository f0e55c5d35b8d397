/*
 * Checks what is shown on and around the rider: level-up windows, held-up finds, treat animations,
 * and clothes on the player and on other figures. Most tests put items on through the
 * customization of a person and then read the slots under "model" by means of Worn. A step usually
 * comes between putting on and reading, and the player, the figure and the replica may answer
 * differently to the same item.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What the rider wears and acts out, and what is held up to the player.</summary>
public class RiderTests : PlayerTests
{
    private static Player Player => Rider;

    [Fact]
    public void Levels_that_bring_new_animals_are_celebrated_one_after_the_other()
    {
        using var run = Begin();
        var (hooves, handle) = (Assets.Get<Harmony>("Hooves"), Assets.Get<WindowHandle>("TierLevelUpWindow"));
        Owner.Harmonies.SetLevel(hooves, 2);
        // Clears away whatever the rise to level 2 has brought up, so that only the windows of the
        // next rises are counted.
        run.ReadOn();

        Owner.Harmonies.SetLevel(hooves, 3);
        Owner.Harmonies.SetLevel(Assets.Get<Harmony>("Wool"), 3);
        Owner.Harmonies.SetLevel(hooves, 6);
        // Reading on stops as soon as the window is open, or it might tap the window away before
        // it is looked at.
        run.Do(Verbs.ReadOn().TakeWhile(_ => !Screens.IsWindowOpen(handle)));
        foreach (var words in (string[])["Harmony Level 3", "Harmony Level 6"])
        {
            // The early tap, five steps in, must not close the window: it is still there 150 steps
            // later, and alone. Three rises were set but two windows come, so a rise does not
            // always bring one.
            run.Step(5).Tap(Thumb).Step(150).Picture(words);
            Assert.Equal(1, Screens.NumWindowsOpen);
            Assert.Contains(Screens.GetWindow(handle)!.SceneObject.GetAllInChildren<Label>(), label => label.Text == words);
            run.Tap(Thumb);
        }

        Assert.False(Screens.IsWindowOpen(handle));
    }

    [Fact]
    public void Only_a_find_that_a_quest_needs_is_held_up()
    {
        using var run = Begin();
        Owner.Items.PickupItem(Item("Carrot"));
        Assert.Equal(0, Screens.NumWindowsOpen);
        // Chosen by its tag and not by name, since the tag is what makes the difference from the
        // carrot.
        Owner.Items.PickupItem(Assets.AllOf<AssetDBEntryAsset>().First(item => item.HasTag(Assets.Get<Tag>("QuestItem"))));
        Assert.Single(SceneLoader.FindAll<SpecialItemWindow>());
    }

    [Fact]
    public void Treats_rolled_in_a_hurry_are_rolled_in_turn_and_nobody_walks_off_meanwhile()
    {
        using var run = Begin();
        var begunAt = new List<long>();
        // Notes the step at which an animation starts, and only for the player, as others may move
        // meanwhile.
        using var played = new Listener<Animations.ChangedEvent>(action => begunAt.AddRange(action.SceneObject == Player.SceneObject ? [Clock.Step] : []));
        var roll = new Horse.HorseChangedTreatEvent(Horse.HorseChangedTreatEvent.EventType.RollBait, Item("Carrot"));
        EventManager<Horse.HorseChangedTreatEvent>.Invoke(roll);
        // Raised again at once, while the first treat is still being rolled.
        EventManager<Horse.HorseChangedTreatEvent>.Invoke(roll);
        run.Step(100).Tap(Thumb).Step(10);
        // A tap that would normally start a walk has no effect yet; the same tap after another 120
        // steps has.
        Assert.True(Player.Controller.IsStandingStill);

        run.Step(120).Tap(Thumb).Step(10);
        Assert.Equal(2, begunAt.Count);
        // The second roll begins 45 to 60 steps after the first, so it has waited and was neither
        // dropped nor started on top of it.
        Assert.InRange(begunAt[1] - begunAt[0], 45, 60);
        Assert.False(Player.Controller.IsStandingStill);
    }

    [Fact]
    public void A_figure_looks_at_what_is_new_and_only_a_figure_shows_a_pet()
    {
        using var run = Begin();
        var figure = Assets.Get<Template>("Rider figure").Instantiate();
        var (outfit, anims) = (figure.Get<PlayerCustomization>()!, figure.Get<PlayerAnims>()!);
        foreach (var (hair, reaction) in ((string, string)[])[("Ponytail, red", "Person looks at back"), ("Top bun, red", "Person looks at hat")])
        {
            outfit.SetItemWithReactionAnimation(Item(hair));
            Assert.Equal(Assets.Get<AnimatorAnimationAsset>(reaction).Value, anims.ReactToAccessoryAction);
            // The hair is looked at only when the reaction is over.
            run.StepUntil(() => !anims.IsInActionAnimation);
            Assert.Equal(hair + " shape", Worn(figure, "hair"));
        }

        outfit.SetItem(Item("Sturdy build"), ignoreLinkedItems: false);
        outfit.SetItem(Item("Jackdaw"), ignoreLinkedItems: false);
        outfit.SetItem(Item("Hedgepig"), ignoreLinkedItems: false);
        Player.Customization.SetItem(Item("Hedgepig"), ignoreLinkedItems: false);
        run.Step();
        Assert.Equal("Broad face shape", Worn(figure, "head"));
        // The second pet has taken the place of the first, and the player, given the same pet,
        // does not show it.
        Assert.Equal(["model", "Hedgepig look"], figure.Transform.Children.Select(child => child.SceneObject.Name));
        Assert.Null(Player.Transform.Find("Hedgepig look"));
    }

    [Theory]
    [InlineData("Rider figure")]
    [InlineData("Rider replica")]
    public void Wherever_the_rider_is_seen_next_a_hat_that_was_chosen_over_a_coats_own_is_on(string template)
    {
        using var run = Begin();
        // The coat brings a hat and boots of its own. The felt hat, chosen later, replaces only
        // the hat, so the boots show that the coat's other things are still on.
        Owner.Customization.SetCustomization(Item("Shore watch coat"));
        Owner.Customization.SetCustomization(Item("Felt hat"));
        var seen = Assets.Get<Template>(template).Instantiate();
        // The replica is told the ids slot by slot, with null for an empty one. The figure has no
        // such component, so the call is skipped and it has to find the clothes by itself.
        seen.Get<PlayerNetworkHusk>()?.OnSyncCustomizations([.. Owner.Customization.Matrix.Values.Select(item => item?.Id)]);
        run.Step();
        Assert.Equal(("Felt hat shape", "Rubber boots shape"), (Worn(seen, "hat"), Worn(seen, "shoes")));
    }

    [Fact]
    public void Stiff_hair_follows_the_head_and_a_figure_may_wear_a_thing_in_another_shape()
    {
        // The wig has a rigid mesh for the world and a skinned one for display, so one item can be
        // seen to end up in two different slots.
        const string Wig = """
            stiff wig: {is: Template, MeshRenderer: {model: LostPurse}}
            wig on show: {is: Template, SkinnedRenderer: {model: HairBob}}
            Test wig:
              is: AssetDBEntryAsset
              guid: 00000000-0000-0000-0000-000000000001
              localizedName: ITEM_MINT
              localizedDescription: ITEM_MINT
              tags: [HairStyleShortBob]
              category: Hair
              templateWorld: stiff wig
              components: [{is: AssetDBCustomizationComponent, alternativeTemplateForDisplay: wig on show}]
            """;
        var options = new RunOptions { SceneName = "Wetfoot Meadow" };
        // The wig is added in a new folder, and this run alone is pointed to it.
        using var run = Begin(options with { ContentFolder = PlayerRun.AddContent(options.ContentFolder, NewFolder(), Wig) });
        var figure = Assets.Get<Template>("Rider figure").Instantiate();
        figure.Get<PlayerCustomization>()!.SetItem(Item("Test wig"), ignoreLinkedItems: false);
        Player.Customization.SetItem(Item("Test wig"), ignoreLinkedItems: false);
        run.Step();
        // The figure wears the skinned shape in its hair slot; the player wears the stiff one at
        // the head slot, where it moves with the head.
        Assert.Equal(("wig on show", null), (Worn(figure, "hair"), Worn(figure, "SlotHead")));
        Assert.Equal((null, "stiff wig"), (Worn(Player.SceneObject, "hair"), Worn(Player.SceneObject, "SlotHead")));

        Player.Customization.SetItem(Item("Top bun, red"), ignoreLinkedItems: false);
        run.Step();
        // Ordinary hair has to clear the head slot too, or both would be worn at once.
        Assert.Null(Worn(Player.SceneObject, "SlotHead"));
    }

    [Fact]
    public void Hands_and_eyelids_have_the_colour_of_the_face_whichever_is_put_on_last()
    {
        using var run = Begin();
        var figure = Assets.Get<Template>("Rider figure").Instantiate();
        // Worn one over the other on the same figure: a build or eyes put on after a face keep
        // that face's skin, and only a new face changes it.
        foreach (var (item, skin) in ((string, string)[])
            [("Curious face", "Ebony skin"), ("Sturdy build", "Ebony skin"), ("Blue eyes", "Ebony skin"), ("Merry face", "Amber skin"), ("Round face", "skin")])
        {
            // Linked items are left out, so that a build cannot bring in a face and change the
            // skin by itself.
            figure.Get<PlayerCustomization>()!.SetItem(Item(item), ignoreLinkedItems: true);
            run.Step();
            Assert.All((string[])["head", "body", "eyes"], slot => Assert.Equal(
                Assets.Get<Material>(skin).Ramps["ramp"],
                figure.Transform.Find("model/" + slot)!.SceneObject.GetInChildren<SkinnedRenderer>()!.SharedMaterial!.Ramps["ramp"]));
        }
    }

    private static AssetDBEntryAsset Item(string name) => Assets.Get<AssetDBEntryAsset>(name);

    /// <summary>
    /// Gives null for an empty slot and fails if two things hang in it, so it also proves that the
    /// earlier one has gone.
    /// </summary>
    private static string? Worn(SceneObject person, string slot) =>
        person.Transform.Find("model/" + slot)!.Children.SingleOrDefault()?.SceneObject.Name;
}
