namespace Bramblemane.Game.Tests;

public class ContentTests
{
    [Fact]
    public void Content_has_no_mistakes()
    {
        using var run = GameRun.OfGame();
        Assert.Empty(Assets.Index.Problems.Concat(Assets.Index.CheckRules()));

        Assets.Use(AssetIndex.Parse(("window.yaml", """
            texts: {is: LocalizationAsset, languageCode: en, texts: {APP_DEFAULT: Nothing}}
            window: {is: Template, Label: , key: APP_DEFAULT, children: {close: {Label: , key: APP_DEFUALT}}}
            """)));
        Assert.Equal(
            ["window.yaml:2: window.key: there is no text for \"APP_DEFUALT\""],
            Assets.Index.CheckRules().Select(problem => problem.ToString()));
    }

    [Fact]
    public void Arabic_lacks_no_text_and_no_translation_loses_what_the_game_fills_in()
    {
        using var run = GameRun.OfGame();
        Assert.Contains(Assets.AllOf<LocalizationAsset>(), table => table is { LanguageCode: "ar", IsLanguageComplete: true });

        Assets.Use(AssetIndex.Parse(("texts.yaml", """
            English: {is: LocalizationAsset, languageCode: en, texts: {APP_YES: "{0} times yes", APP_NO: Never}}
            Dutch: {is: LocalizationAsset, languageCode: nl, isLanguageComplete: yes, texts: {APP_YES: Ja}}
            Danish: {is: LocalizationAsset, languageCode: da, texts: {APP_YES: "Ja, {0} gange"}}
            """)));
        Assert.Equal(
            [
                "texts.yaml:1: English.texts.APP_NO: is missing in the language \"nl\"",
                "texts.yaml:2: Dutch.texts.APP_YES: has other places to fill, links or pictures than in English",
            ],
            Assets.Index.CheckRules().Select(problem => problem.ToString()));
    }
}
