/*
 * Raises the harmony called Hooves and checks what follows on screen: the bar, the talk that
 * announces a level, the gift and the tracks of horses. The profile changes at once while the
 * screen follows later, so the tests wait with StepUntil for a text or a window. They compare the
 * purse only after ReadOn has gone through the announcement and the gift.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class HarmonyTests
{
    [Fact]
    public void A_horse_s_friendship_flies_into_the_bar_and_the_level_s_gift_waits_through_travel()
    {
        using var run = Play("Wetfoot Meadow");
        var coins = Purse.Coins;
        // Stays just below level 1, so that the single point of friendship added next is enough to
        // reach it.
        Level<HarmonyManager>().AddReputation(Hooves, 49, ignoreBoost: true);
        run.Step(60);
        Owner.Horses.AddFriendship(Owner.Horses.Active!, 1, OwnHorse.SceneObject);
        run.Step(20);
        var button = Shown<HUDHarmonyLevelButton>().Single().SceneObject;
        // The profile already has level 1 while the button still reads 0, because the bar changes
        // only once the points have flown in.
        Assert.Equal((1, 1, "Hooves 0"), (Owner.Harmonies.Level(Hooves), Owner.Harmonies.Reputation(Hooves), TextOf(button)));
        run.StepUntil(() => TextOf(button) == "Hooves 1").StepUntil(() => Level<DialogueManager>().IsCharacterDialogueShowing);
        Assert.Equal(coins, Purse.Coins);

        // Leaves while the announcement is still open. The gift of 40 coins and 3 carrots must be
        // there after the journey, and only once.
        run.Travel("Wornstone").ReadOn().Travel("Wetfoot Meadow");
        Assert.Equal((coins + 40, 3, true), (Purse.Coins, Owned("Carrot"), Screens.IsScreenFree));
    }

    [Fact]
    public void A_level_announced_while_everything_is_closed_still_brings_its_gift_and_makes_room_for_the_next()
    {
        using var run = Play("Wetfoot Meadow");
        var coins = Purse.Coins;
        foreach (var (level, reward) in new[] { (1, 40), (2, 60) })
        {
            Owner.Harmonies.SetLevel(Hooves, level);
            run.StepUntil(() => Level<DialogueManager>().IsCharacterDialogueShowing);
            // Takes the announcement away unread. The gift window must come all the same, or the
            // next level would have no room.
            Level<UIManager>().CloseAllWindows();
            run.StepUntil(() => Shown<HarmonyLevelUpGiftWindow>().Any()).ReadOn();
            // Raises the expected sum within the comparison, so the second round starts from the
            // first one's result: 40 coins more, then 60 on top.
            Assert.Equal((coins += reward, true), (Purse.Coins, Screens.IsScreenFree));
        }
    }

    [Fact]
    public void The_tracks_show_who_appears_at_which_level_and_hide_the_faces_of_those_still_to_come()
    {
        using var run = Play("Wetfoot Meadow");
        Owner.Harmonies.SetLevel(Hooves, 2);
        run.ReadOn().Tap(LocalizationEnum.HARMONY_HOOVES).Step(60);
        foreach (var (name, level, isSilhouette) in new[] { ("Mutterwood Pinto", 2, false), ("Tidings Pony", 3, true), ("Seaglass", 4, false) })
        {
            var slot = Shown<HarmonyTrackCardSlot>().Single(slot => slot.SceneObject.Name == name);
            var card = slot.SceneObject.GetInParents<HarmonyTrackCard>()!.Transform.Find("level/number")!.SceneObject.Get<Label>()!;
            // The level is read from the card around the slot. A face counts as hidden when its
            // image is tinted with anything but white.
            Assert.Equal(($"{level}", isSilhouette), (card.Text, slot.Transform.Children[0].SceneObject.Get<Image>()!.Color != Rgba.White));
        }
    }
}
