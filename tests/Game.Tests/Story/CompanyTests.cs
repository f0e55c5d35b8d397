/*
 * Checks that the main menu offers the ride to friends only after the quest Company is finished,
 * and that it then leads to Wetfoot Meadow with the tab of friends open.
 */
using static Bramblemane.Game.Tests.Errands;

namespace Bramblemane.Game.Tests;

public class CompanyTests
{
    [Fact]
    public void Whoever_has_smiled_at_Posy_and_seen_the_code_can_ride_to_friends_from_the_main_menu()
    {
        using var run = Play("Wornstone").Travel("Main Menu");
        Assert.Null(Widget.FindPlace(new LocalizationKey(LocalizationEnum.MENU_WITH_FRIENDS).Text));

        run.Travel("Wornstone");
        // Finished by force, without playing it, so that Company can be taken next. The steps and
        // the reading clear what its ending brings up.
        Quests.ForceFinishQuest(Quest("Flour for Fish"));
        run.Step(300).Do(StoryVerbs.ReadThrough()).Take("Company").AskAbout("Company", "Posy").Answer(LocalizationEnum.QUEST_COMPANY_AGAIN).ReadOn();
        run.Tap(LocalizationEnum.HUD_MENU).Step(30).Tap(LocalizationEnum.FRIENDS_TAB).Step(60).Tap(LocalizationEnum.FRIENDS_YOUR_CODE).Step(60);
        run.Do(StoryVerbs.ReadThrough());
        Assert.True(Quests.IsQuestFinished(Quest("Company")));

        run.Travel("Main Menu").Picture("main menu").Tap(LocalizationEnum.MENU_WITH_FRIENDS).WaitForArea("Wetfoot Meadow");
        run.StepUntil(() => Widget.FindPlace(new LocalizationKey(LocalizationEnum.FRIENDS_ADD).Text) is not null, what: "the tab of friends");
    }
}
