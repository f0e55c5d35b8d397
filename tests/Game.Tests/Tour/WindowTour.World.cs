/*
 * Plays the chapters that come up over the world: HUD, maps, lessons, talks, quests, happenings
 * and the yard. Some windows are reached by taps and talks as a player would, others are opened by
 * handle and filled through a setup action. ToldQuests and WordiestQuest supply the longest texts,
 * so that the checks made by Look meet the tightest fit. Chapters change the player as they go:
 * Quests ends by starting all told quests, and the later ones play on with them.
 */
using static Bramblemane.Game.LocalizationEnum;
using static Bramblemane.Game.Tests.Errands;

namespace Bramblemane.Game.Tests;

/// <summary>What comes up over the world: HUD and maps, lessons, talks, quests and happenings.</summary>
internal sealed partial class WindowTour
{
    private static IEnumerable<Quest2Asset> ToldQuests => Assets.AllOf<Quest2Asset>().Where(quest => !quest.Hidden);

    /// <summary>
    /// Chosen anew at each use from the quests not yet finished. With descriptions of 80, 110 and
    /// 140 letters and the last one finished, the 110 is taken; with none left the result is null.
    /// </summary>
    private static Quest2Asset WordiestQuest => ToldQuests.Where(quest => !Owner.Quests2.IsQuestFinished(quest)).MaxBy(quest => quest.Description.Length)!;

    private void Meadows()
    {
        Look("hud").Open("InputCover").Leave("input cover", steps: 2);
        var key = Core.Get<ObjectScreenshotterManager>()!.GetSpriteWithSize(Item("Lastgate key"), 256, 256);
        Open<SpecialItemWindow>("SpecialItemWindow", window => window.Image = key).Leave("special find");
        Open<PickedUpNewItemWindow>("PickedUpNewItemWindow", window => window.Item = Item("Hazelnut")).Leave("new find");
        Open("The way is not open").Leave("way not open");
        Do(_run.JumpTo("signpost").TalkTo("signpost")).Leave("signpost");
        Open("Choosing looks").Tap("Hair").Look("looks").Tap(LOOKS_DONE).Look("naming the rider").Tap(NAMING_CHOOSE).Leave("sure of the name");
    }

    private void Maps()
    {
        Atlas.Maps.EditorClearFog();
        Do(_run.OpenMap()).Look("map of the meadow", steps: 0);
        Open<QuestTaskAreaWindow>("QuestTaskAreaWindow", window => window.Setup(WordiestQuest.Description)).Leave("task on the map");
        Do(_run.OpenOverworld()).Look("map of the Lull", steps: 0).Do(_run.CloseMap()).Enter("Wornstone");
        // Cleared a second time because the first call was made while the meadow was the current
        // place.
        Atlas.Maps.EditorClearFog();
        // Ends in the meadow again, since Lessons and Talks jump to Maud and Ignace without
        // entering a place themselves.
        Do(_run.OpenMap()).Look("map of the village").Do(_run.CloseMap()).Enter("Wetfoot Meadow");
    }

    private void Lessons()
    {
        _run.JumpTo("Maud", aside: 1).Step(40);
        // Lessons are picked by the type of window in their template, so a new one of either type
        // gets its sheet without a stop being written.
        foreach (var lesson in Assets.AllOf<WindowHandle>().Where(handle => handle.Template!.Pattern.Get<Window>() is TutorialWindow or FeatureIntroWindow))
        {
            Open(lesson.Name).Leave(lesson.Name, steps: 50);
        }
    }

    private void Talks()
    {
        var ignace = Named<ActorProfile>("Ignace");
        Do(_run.JumpTo("Ignace").TalkTo("Ignace")).Look("talk", steps: 200).Do(_run.Answer(UI_NPCMENU_GIVEGIFT)).Look("wish");
        // Puts exactly what is wished for into the bag. The next line goes back and answers again,
        // so that the gift window opens with the goods at hand.
        Owner.NPCFriends.QuestRecources(ignace)!.ToList().ForEach(wish => Owner.Items.AddItem(wish.Key, wish.Value));
        Do(_run.Tap(GIFT_BACK).Answer(UI_NPCMENU_GIVEGIFT).Tap(GIFT_GIVE)).Leave("wish fulfilled", steps: 90);
        // Looks through offers and task lines alike, as a line of either kind can be the longest.
        var longest = ToldQuests.SelectMany(quest => quest.Offer.Concat(quest.Tasks.SelectMany(task => task.Lines))).MaxBy(line => line.Text.Length)!;
        foreach (var speaker in (string[])["The player", "Pappus", "The active horse"])
        {
            Level<DialogueManager>().Say(Named<ActorProfile>(speaker), [longest.Text], () => { });
            // The wait grows with the text, four steps a letter: a line of 200 letters gets 800
            // steps before its picture.
            Leave($"longest line, {speaker}", steps: longest.Text.Length * 4);
        }
    }

    private void Quests()
    {
        Level<Quest2Manager>().RequestStartQuest(WordiestQuest, null, null);
        _run.Step(30);
        // Shown returns the last match, so of several rewards it is the last that is clicked.
        Shown<UIQuestRewardItem>().Get<Button>()!.Click();
        Leave("quest offered");
        Open<QuestFinishedWindow>("QuestFinishedWindow", window => window.Setup(WordiestQuest)).Leave("quest finished", steps: 70);
        Open<HerdProgressionTierWindow>("HerdProgressionTierWindow", window => window.Setup(3, 3, Hooves)).Leave("levels of a track", steps: 70);
        Open<TierLevelUpWindow>("TierLevelUpWindow", window => window.Setup(5, Hooves)).Look("new tier", steps: 90);
        Do(_run.Tap(Meadow.Thumb)).Leave("after the new tier");
        Level<HarmonyManager>().OpenRewardsWindow(10, Hooves);
        Look("gift box", steps: 60).Tap("next").Leave("gift of a level", steps: 100);
        // Comes after the single quest windows, because it fills the HUD and the quests tab. The
        // current quest is set only once it has been started, and WordiestQuest, being unfinished
        // and told, is among those the tab can select.
        Array.ForEach([.. ToldQuests], quest => Owner.Quests2.StartQuest(quest));
        Owner.Quests2.SetCurrentQuest(Quest("Pedlar's Map"));
        CloseAll().Look("hud with quests", steps: 100).Tap(HARMONY_HOOVES).Look("harmony tab", steps: 60).Tap(MENU_QUESTS);
        Shown<QuestsGameMenu>().SelectQuest(WordiestQuest);
        Leave("quests tab");
    }

    private void Happenings()
    {
        Tap("happening button").Leave("share of a happening");
        // The layout is the beginning of the handle's name: "Bee" opens "BeeCommunityQuestWindow",
        // and the empty one opens "CommunityQuestWindow".
        foreach (var (layout, quest) in new[] { ("", "25,000 rows"), ("Bee", "3,500 lamps"), ("Christmas", "25,000 rows") })
        {
            var timeLeft = Core.Get<HappeningManager>()!.TimeLeftActiveHappeningAsString();
            Open<CommunityQuestWindowBase>($"{layout}CommunityQuestWindow", window => window.Setup(Named<CommunityQuest>(quest), timeLeft, 17));
            _run.Step(30);
            if (layout == "Christmas")
            {
                // Takes the second item, which needs the full list from Errands, as the tour's own
                // Shown would give only the last.
                Errands.Shown<CommunityQuestItem>().ElementAt(1).Button.Click();
            }

            Leave($"community quest {layout}");
        }

        Open<HappeningWindow>("HappeningWindow", window => window.Setup(Named<HappeningAsset>("Sundry's Weekend").HappeningInfo!)).Leave("happening");
        Open("HappeningPopupWindow").Leave("countdown").Open("BoostInfoWindow").Leave("boost");
    }

    private void Decorating()
    {
        // The pieces must be owned before decorating starts, as the bench is picked from the menu
        // by name.
        Array.ForEach(["Wooden bench", "Water trough", "Lastgate longhouse"], piece => Owner.Items.AddItem(Item(piece)));
        Enter(Home.Yard).Do(_run.Do(StoryVerbs.ReadThrough()).Decorate().PickFromMenu("Wooden bench")).Look("decorating");
        // Aims two units away on both ground axes: with the rider at (10, 0, 5) the click lands at
        // (12, 0, 7), clear of the rider's own spot.
        Do(_run.ClickAt(Meadow.Rider.Transform.Position + new Vector3(2, 0, 2))).Leave("placing a piece");
    }
}
