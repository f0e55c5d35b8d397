/*
 * Checks how LocalizationManager picks texts, keeps the chosen language and makes a change known.
 * Two tests bring small English and Dutch tables through StartWithTwoLanguages; the third uses the
 * game's own texts to see a label follow. Note collects the codes from the change event in
 * _changes, which starts out empty because xUnit makes a new instance for each test.
 */
namespace Bramblemane.Game.Tests;

public class LocalizationTests
{
    private readonly List<string> _changes = [];

    [Fact]
    public void The_chosen_language_is_spoken_at_once_and_after_a_restart()
    {
        var profile = Directory.CreateTempSubdirectory("bramblemane-").FullName;
        var options = new RunOptions { ProfileFolder = profile };
        using (GameRun.OfEmptyScene(options))
        {
            var texts = StartWithTwoLanguages();
            var yes = new LocalizationKey(LocalizationEnum.APP_YES);
            EventManager<Localization.ChangedEvent>.Subscribe(Note);
            Assert.Equal("Yes", yes.Text);

            // Choosing the same language again raises no second event, hence the single entry in
            // the list.
            texts.ChangeLanguage("nl");
            texts.ChangeLanguage("nl");

            // With an argument the doubled braces shrink to one pair; without any the text is not
            // formatted and stays as written. Dutch lacks APP_NO and falls back to English, and an
            // unknown key gives the text of APP_DEFAULT.
            Assert.Equal("Ja, 3 keer {0}", yes.Format(3));
            Assert.Equal("Ja, {0} keer {{0}}", yes.Format());
            Assert.Equal("No", texts.Get("APP_NO"));
            Assert.Equal("?", texts.Get("NO_SUCH_TEXT"));
            Assert.Equal(["nl"], _changes);
            EventManager<Localization.ChangedEvent>.Unsubscribe(Note);
        }

        using (GameRun.OfEmptyScene(options))
        {
            Assert.Equal("nl", StartWithTwoLanguages().LanguageCode);
        }

        Directory.Delete(profile, recursive: true);
    }

    [Fact]
    public void A_language_without_texts_stays_chosen_and_english_is_spoken()
    {
        using var run = GameRun.OfEmptyScene();
        var texts = StartWithTwoLanguages();

        texts.ChangeLanguage("xx");

        Assert.Equal("xx", texts.UserLanguageCode);
        Assert.Equal("Yes", texts.Get(LocalizationEnum.APP_YES));
    }

    [Fact]
    public void What_is_on_the_screen_or_hidden_follows_the_language()
    {
        using var run = GameRun.OfGame().Step(2);
        var index = AssetIndex.Parse(("sign.yaml", "sign: {is: Template, Label: , TextTranslator: {translation: APP_YES}}"));
        var label = index.All.OfType<Template>().Single().Instantiate().Get<Label>()!;
        run.Step();
        // The label is hidden before the change and no step follows it, so the new text has to
        // reach it at once and while inactive.
        label.SceneObject.ActiveSelf = false;

        LocalizationManager.Instance!.ChangeLanguage("de");

        Assert.Equal("Ja", label.Text);
    }

    private static LocalizationManager StartWithTwoLanguages()
    {
        // The types are made known before the parsing, which has to recognise LocalizationAsset by
        // name.
        ContentTypes.AddFrom(typeof(LocalizationAsset).Assembly);
        Assets.Use(AssetIndex.Parse(("texts.yaml", """
            English: {is: LocalizationAsset, languageCode: en, texts: {APP_DEFAULT: "?", APP_YES: "Yes", APP_NO: "No"}}
            Dutch: {is: LocalizationAsset, languageCode: nl, texts: {APP_YES: "Ja, {0} keer {{0}}"}}
            """)));
        var manager = SceneObject.Create("texts").Add<LocalizationManager>();
        manager.OnBindComplete();
        return manager;
    }

    private void Note(Localization.ChangedEvent changed) => _changes.Add(changed.LanguageCode);
}
