/*
 * Tests the last night with a player who will not stand still, and the herd's walk on nights after
 * the story. MakePlayer writes a prepared player into a temporary profile, which Play then loads,
 * so it has to come first. The steps of the night itself come from LastNight.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.LastNight;

namespace Bramblemane.Game.Tests;

public sealed class LastNightTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each case, so no two cases share a profile; Dispose deletes
    /// it.
    /// </summary>
    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");

    [Fact]
    public void Bramblemane_steps_back_when_the_player_leaves_the_spot_and_cannot_be_lost()
    {
        GameRun.MakePlayer("Seven gates open", _profile.FullName);
        using var run = Play("Wornstone", _profile.FullName, days: 2);
        run.TalkTo("Maud tonight").Answer(LocalizationEnum.QUEST_STILL_ASK_1).ReadOn().Picture("night 00 the spot");
        run.Do(Verbs.Mount(), 60).GoTo("place of waiting", near: 1.6f).WatchTheLamps();
        Assert.Equal((false, null), (Meadow.Rider.Horse.IsMounted, Widget.FindPlace(new LocalizationKey(LocalizationEnum.HUD_MENU).Text)));

        for (var click = 0; click < 5; click++)
        {
            run.Tap(Meadow.Thumb).Step(40);
        }

        // She waits at 12 while the player keeps to the spot. Each time the player strays she
        // stands at 14, the second time too: the retreat does not add up to 16.
        run.StepUntil(() => Approach.Distance == 12, mostSeconds: 60);
        for (var stray = 0; stray < 2; stray++)
        {
            run.GoTo("side", near: 0.3f).Step(60 * 12).Picture("night 04 strayed");
            Assert.Equal((14, true), (Approach.Distance, MenuTests.Shows(new LocalizationKey(LocalizationEnum.QUEST_STILL_WHERE).Text)));
            run.TapOn(Verbs.Find("place of waiting")!, height: 0).Step(120);
        }

        // The sign for the way back has to hide behind the open menu and return when it closes.
        run.GoTo("side", near: 0.3f).Press(Key.Escape).Step(40).Picture("night 04 leaving");
        Assert.Equal((1, false), (Core.Get<UIManager>()!.NumWindowsOpen, Verbs.Find("the way back")!.Get<Canvas>()!.Enabled));
        run.Press(Key.Escape).Step(40);
        Assert.True(Verbs.Find("the way back")!.Get<Canvas>()!.Enabled);
        run.TapOn(Verbs.Find("place of waiting")!, height: 0).Step(120);

        // Half a minute of standing must not start the cutscene; stepping aside does.
        run.WaitForBramblemane().Step(60 * 30);
        Assert.False(Level<CutsceneManager>().IsInCutscene);

        run.StepAside().SeeTheNightOut().StepUntil(() => Quests.IsQuestActive(Quest("An Ordinary Morning"))).Step(90).Picture("night 10 morning");
        run.ReadOn().StepUntil(() => Widget.FindPlace(new LocalizationKey(LocalizationEnum.HUD_MENU).Text) is not null, what: "the buttons");
    }

    [Theory]
    [InlineData("Wornstone", 3, true)]
    [InlineData("The Withers", 3, true)]
    [InlineData("Wornstone", 4, false)]
    public void After_the_story_the_herd_walks_on_Sunday_nights(string area, int days, bool walks)
    {
        // The added 0.5 / 24 is half an hour. With 3 days the herd walks in either area, with 4 it
        // does not.
        GameRun.MakePlayer("After the story", _profile.FullName);
        using var run = Play(area, _profile.FullName, days + (0.5 / 24)).Step(60 * 26).Picture($"Sunday in {area}");
        Assert.Equal(walks, SceneLoader.FindAll<Procession>().Any(herd => herd.IsActiveAndEnabled && herd.Transform.Children.Count > 5));
    }

    public void Dispose() => _profile.Delete(recursive: true);
}
