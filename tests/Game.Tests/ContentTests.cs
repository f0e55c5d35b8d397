/*
 * Checks the game's own content for mistakes, and checks that the rules which find them do so. A
 * test starts the real game, then swaps its assets through Assets.Use for a few lines of YAML with
 * deliberate slips and compares the messages of CheckRules. A message begins with file and line,
 * so moving a line in the samples changes the expected text.
 */
namespace Bramblemane.Game.Tests;

public class ContentTests
{
    [Fact]
    public void Content_has_no_mistakes()
    {
        using var run = GameRun.OfGame();
        // Joins the problems met while reading with those of the rules, which are worked out only
        // on this call.
        Assert.Empty(Assets.Index.Problems.Concat(Assets.Index.CheckRules()));
        Assert.Empty(Sounds.FindDamaged());

        // The misspelt key in the child is intended, and the correct one above it must pass
        // without a message.
        Assets.Use(AssetIndex.Parse(("window.yaml", """
            texts: {is: LocalizationAsset, languageCode: en, texts: {APP_DEFAULT: Nothing}}
            window: {is: Template, Label: , key: APP_DEFAULT, children: {close: {Label: , key: APP_DEFUALT}}}
            """)));
        Assert.Equal(
            ["window.yaml:2: window.key: there is no text for \"APP_DEFUALT\""],
            Assets.Index.CheckRules().Select(problem => problem.ToString()));
    }

    [Fact]
    public void What_would_show_nothing_and_what_nobody_reads_are_mistakes()
    {
        using var run = GameRun.OfGame();
        // Right names stand beside wrong ones, and the wrong ones are spelt differently from each
        // other, so that a message shows which place it came from. In the second file the entries
        // come in pairs that may not differ or may not both exist; the message falls on the later
        // one.
        Assets.Use(AssetIndex.Parse(("shown.yaml", """
            tub: {is: Template, MeshRenderer: {model: FlowerTub}, children: {other: {MeshRenderer: {model: FlowerTubb}}}}
            people: {is: Template, SkinnedRenderer: {model: HorseBody, parts: [body, bodyz]}}
            cob: {is: AnimatorGraph, parameters: {pace: 0}, layers: {body: {states: {Calls: Whinny, Sings: {clip: Whinnyy}, Goes: {gaits: {by: pace, steps: {0: Stand, 1: Wolk}}}}}}}
            play: {is: Timeline, tracks: {cob: {is: AnimationTrack, clips: {0: Whinny, 2: {clip: Whinnyyy}}}}}
            ford: {is: Template, QuestAreaMarker: {area: {guid: 00000000-0000-0000-0000-000000000001}}, children: {arrow: {active: no}, prints: }}
            """), ("sold.yaml", """
            spring: {is: PassSeason, title: APP_YES, description: APP_YES}
            summer: {is: PassSeason, title: APP_YES, description: APP_YES, days: 21}
            weekend: {is: RepeatingBoost, title: APP_YES, body: APP_YES}
            holiday: {is: RepeatingBoost, title: APP_YES, body: APP_YES}
            player: {is: NewAccount, pocketMoney: {weekly: 1}}
            guest: {is: NewAccount, pocketMoney: {weekly: 2}}
            texts: {is: LocalizationAsset, languageCode: en, texts: {APP_YES: "Yes"}}
            """)));
        // The seasons in the sample have no levels or thumbnail, and the filter at the end leaves
        // out what the rules say about those two fields. The arrow passes because it has `active:
        // no`, while prints lacks it.
        Assert.Equal(
            [
                "shown.yaml:1: tub.children.other.MeshRenderer.Model: there is no model \"FlowerTubb\"",
                "shown.yaml:2: people.SkinnedRenderer.Parts: the model \"HorseBody\" has no part \"bodyz\"",
                "shown.yaml:3: cob.Layers: there is no clip \"Whinnyy\"",
                "shown.yaml:3: cob.Layers: there is no clip \"Wolk\"",
                "shown.yaml:4: play.Tracks: there is no clip \"Whinnyyy\"",
                "shown.yaml:5: ford.QuestAreaMarker: hides \"prints\" when the map closes: below it belongs only what the map shows, with `active: no`",
                "sold.yaml:2: summer.Days: all seasons last equally long",
                "sold.yaml:4: holiday: there can be only one boost",
                "sold.yaml:6: guest: all new players start alike",
            ],
            Assets.Index.CheckRules().Where(problem => problem.Field is not (nameof(PassSeason.Levels) or nameof(PassSeason.Thumbnail))).Select(problem => problem.ToString()));
    }

    [Fact]
    public void Arabic_lacks_no_text_and_no_translation_loses_what_the_game_fills_in()
    {
        using var run = GameRun.OfGame();
        // Gaps are reported only for a language marked as complete, so this mark is what puts
        // Arabic under the rule that the real content is checked with.
        Assert.Contains(Assets.AllOf<LocalizationAsset>(), table => table is { LanguageCode: "ar", IsLanguageComplete: true });

        Assets.Use(AssetIndex.Parse(("texts.yaml", """
            English: {is: LocalizationAsset, languageCode: en, texts: {APP_YES: "{0} times yes", APP_NO: Never}}
            Dutch: {is: LocalizationAsset, languageCode: nl, isLanguageComplete: yes, texts: {APP_YES: Ja}}
            Danish: {is: LocalizationAsset, languageCode: da, texts: {APP_YES: "Ja, {0} gange"}}
            """)));
        // Dutch is marked complete and lacks APP_NO, which is reported at the English entry;
        // Danish lacks it too but is not marked. "Ja" has lost the {0} of the English text, which
        // is reported at the translation.
        Assert.Equal(
            [
                "texts.yaml:1: English.texts.APP_NO: is missing in the language \"nl\"",
                "texts.yaml:2: Dutch.texts.APP_YES: has other places to fill, links or pictures than in English",
            ],
            Assets.Index.CheckRules().Select(problem => problem.ToString()));
    }
}
