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
}
