/*
 * Opens the screens of quests, friendship, harmony and happenings one after another in one
 * language and fails when a label is too small for its text. LookAt takes the picture and
 * measures, and Leave does the same after a wait and then closes everything for the next screen.
 * The order matters, because a single run carries the state along: levels, started quests and
 * gifts from earlier screens fill the later ones. English, German and Arabic each get a run of
 * their own.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class QuestScreenTests
{
    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    [InlineData("ar")]
    public void Every_screen_has_room_for_its_longest_texts(string language)
    {
        using var run = Play("Wetfoot Meadow");
        // The language has to change before the longest texts are picked and the first window
        // opens.
        Core.Get<LocalizationManager>()!.ChangeLanguage(language);
        var (ignace, hooves) = (Assets.Get<ActorProfile>("Ignace"), Assets.Get<Harmony>("Hooves"));
        var quests = Assets.AllOf<Quest2Asset>().Where(quest => !quest.Hidden).ToArray();
        // The longest description stands in for the others: if it fits, shorter ones should too.
        var wordiest = quests.MaxBy(quest => quest.Description.Length)!;

        Owner.NPCFriends.Add(ignace);
        Level<NPCFriendsManager>().AddFriendshipPoints(ignace, 1);
        run.JumpTo("Ignace").TalkTo("Ignace").Step(300);
        LookAt("talk");
        run.Answer(LocalizationEnum.UI_NPCMENU_GIVEGIFT).Step(40);
        LookAt("wish");
        Owner.NPCFriends.QuestRecources(ignace)!.ToList().ForEach(wish => Owner.Items.AddItem(wish.Key, wish.Value));
        // Goes back and opens the wish again after the things were added, then grants it, which
        // leads to the recipe.
        run.Tap(LocalizationEnum.GIFT_BACK).Answer(LocalizationEnum.UI_NPCMENU_GIVEGIFT).Tap(LocalizationEnum.GIFT_GIVE).Step(20);
        Leave("recipe");
        // Picks from what is said when a quest is offered and during its tasks.
        var longest = quests.SelectMany(quest => quest.Offer.Concat(quest.Tasks.SelectMany(task => task.Lines))).MaxBy(line => line.Text.Length)!;
        foreach (var speaker in (string[])["The player", "Pappus", "The active horse"])
        {
            Level<DialogueManager>().Say(Assets.Get<ActorProfile>(speaker), [longest.Text], () => { });
            // A long line is typed out letter by letter and needs far more than the usual 70
            // steps.
            Leave($"line of {speaker}", steps: 400);
        }

        Level<Quest2Manager>().RequestStartQuest(wordiest, null, null);
        run.Step(30);
        Shown<UIQuestRewardItem>().Last().Get<Button>()!.Click();
        Leave("offer");
        Open<QuestFinishedWindow>(window => window.Setup(wordiest));
        Leave("finished");
        Open<QuestTaskAreaWindow>(window => window.Setup(wordiest.Description));
        Leave("task area");
        Open<HerdProgressionTierWindow>(window => window.Setup(3, 3, hooves));
        Leave("tiers");

        Owner.Harmonies.SetLevel(hooves, 2);
        // Reads away what the new level announces, so that the gift window opened next stands
        // alone.
        run.ReadOn();
        Level<HarmonyManager>().OpenRewardsWindow(10, hooves);
        run.Step(60);
        LookAt("gift box");
        run.Tap("next");
        Leave("gift", steps: 100);

        // Starts all the quests that are not hidden, to fill the tracker and the list of quests as
        // far as they go.
        Array.ForEach(quests, quest => Quests.StartQuest(quest));
        Quests.SetCurrentQuest(Quest("Pedlar's Map"));
        Owner.Harmonies.AddReputation(hooves, 50);
        run.Step(100);
        LookAt("hud");
        run.Tap(LocalizationEnum.MENU_HARMONY).Step(60);
        LookAt("tracks");
        run.Tap(LocalizationEnum.MENU_QUESTS).Step(5);
        Shown<QuestsGameMenu>().Single().SelectQuest(wordiest);
        Leave("quests");

        run.Tap("happening button");
        Leave("share");
        // The layout is the beginning of the window's name: Bee opens BeeCommunityQuestWindow. The
        // time left and the 17 are set by hand, so these windows do not depend on the happening of
        // the day.
        foreach (var (layout, quest) in new[] { ("", "25,000 rows"), ("Bee", "3,500 lamps"), ("Christmas", "25,000 rows") })
        {
            Screens.CloseAllWindows();
            Screens.OpenWindow<CommunityQuestWindowBase>(
                Assets.Get<WindowHandle>($"{layout}CommunityQuestWindow"), window => window.Setup(Assets.Get<CommunityQuest>(quest), "12d 14h", 17));
            run.Step(30);
            if (layout == "Christmas")
            {
                // In this layout the second reward is opened before the look, so that its texts
                // are measured too.
                Shown<CommunityQuestItem>().ElementAt(1).Button.Click();
            }

            Leave($"community {layout}");
        }

        Open<HappeningWindow>(window => window.Setup(Assets.Get<HappeningAsset>("Sundry's Weekend").HappeningInfo!));
        Leave("happening");
        Open<HappeningPopupWindow>(_ => { });
        Leave("countdown");

        // Finds the window's asset by the name of its type, so the two must be named alike.
        static void Open<T>(Action<T> setup)
            where T : Window => Screens.OpenWindow(Assets.Get<WindowHandle>(typeof(T).Name), setup);

        // Waits first, so that the window has come to rest when it is measured, and again after
        // closing, so that the next one opens on a free screen.
        void Leave(string name, int steps = 70)
        {
            run.Step(steps);
            LookAt(name);
            Screens.CloseAllWindows();
            run.Step(30);
        }

        void LookAt(string name)
        {
            // The picture comes before the check, so a screen that fails can still be looked at.
            run.Picture($"{language} {name}");
            var cramped = Shown<Label>().Where(label => label.Text.Length > 0).Where(label =>
                label.Layout.Size.X > label.Rectangle.Size.X + 1 || (label.LineCount > 1 && label.Layout.Size.Y > label.Rectangle.Size.Y + 4));
            Assert.False(cramped.Any(), $"{name}: {string.Join("; ", cramped.Select(label => $"{label.SceneObject.Path} has no room for {label.Text}"))}");
        }
    }
}
