/*
 * Feeds small YAML files to AssetIndex and looks for a problem whose text begins with the right
 * file, line and path. Problems come from two stages, parsing and the rule check that follows once
 * the index is in use, and both are searched. The second test guards against another silent
 * mistake, chance that does not follow the seed, by building one area several times and comparing
 * its horses.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Mistakes that would otherwise show only in play, or never.</summary>
public class BrokenContentTests
{
    [Theory]
    [InlineData("a: {is: Template, RigAttachments: {attachments: []}}", "own.yaml:1: a.Attachments: is required")]
    [InlineData("a:\n  is: Template\n  children:\n    b:\n      SplineMover: {moverObject: a}", "own.yaml:5: a.children.b.SplineMover: needs a BezierSpline")]
    [InlineData("a: {extends: twin}", "own.yaml:1: a.extends: \"twin\" could be the entry in other.yaml:1 or third.yaml:1")]
    [InlineData("a: {is: Namesake}", "own.yaml:1: a.is: \"Namesake\" could be")]
    [InlineData("a: {is: LocalizationAsset, languageCode: en, texts: {APP_OK: OK}}", "own.yaml:1: a.texts.APP_OK: is written a second time, first in other.yaml")]
    [InlineData("a: {is: Opener, window: plain}", "own.yaml:1: a.Window: plain is no NewsWindow")]
    [InlineData("a:\n  addsTo: frame\n  DefaultWindow: {closeWindowOnBackButton: no}", "own.yaml:3: a.DefaultWindow.closeWindowOnBackButton: is already said in other.yaml:3")]
    [InlineData("a: {is: StoreAsset, title: NO_SUCH_TEXT}", "own.yaml:1: a.title: there is no text for \"NO_SUCH_TEXT\"")]
    [InlineData("a: {is: WindowHandle, template: b}\nb:\n  extends: frame\n  children:\n    c: {Image: }", "own.yaml:5: b.children.c.Image: needs a sprite or a colour")]
    [InlineData("a: {addsTo: nowhere}", "own.yaml:1: a.addsTo: there is no other entry")]
    public void The_check_names_file_and_line(string content, string told)
    {
        using var run = GameRun.OfGame();
        // Opener and the two Namesake classes live in this test assembly, so it is added before
        // parsing, where the rows name them after "is".
        ContentTypes.AddFrom(typeof(Opener).Assembly);
        var index = AssetIndex.Parse(
            ("other.yaml", """
                twin: {is: Tag}
                words: {is: LocalizationAsset, languageCode: en, texts: {APP_OK: OK}}
                frame: {is: Template, Canvas: {}, DefaultWindow: {closeWindowOnBackButton: yes}}
                plain: {is: WindowHandle, template: frame}
                """),
            ("third.yaml", "twin: {is: GenericEvent}"),
            ("own.yaml", content));
        // The number of parse problems is known only now, and the run is told to expect that many
        // errors before the index is put to use.
        run.ExpectErrors(index.Problems.Count);
        Assets.Use(index);

        Assert.Contains(index.Problems.Concat(index.CheckRules()), problem => problem.ToString().StartsWith(told, StringComparison.Ordinal));
    }

    [Fact]
    public void Two_runs_with_one_seed_give_the_same_herd()
    {
        static string Herd(int seed)
        {
            using var run = GameRun.OfStart(new RunOptions { SceneName = "Paddock", Seed = seed }).WaitForArea().Step(30);
            // The horses are joined in the order in which they are found, so two herds are equal
            // only if that order matches too.
            return string.Join('\n', SceneLoader.FindAll<Horse>().Select(Meadow.DescribeLook));
        }

        Assert.Equal(Herd(5), Herd(5));
        // Without a second seed that differs, a description that is the same for all herds would
        // pass the line above.
        Assert.NotEqual(Herd(5), Herd(6));
    }

    private sealed class Opener : DataAsset
    {
        /// <summary>
        /// The row with "window: plain" breaks this rule: plain leads to the template frame, which
        /// carries a DefaultWindow and no NewsWindow.
        /// </summary>
        [Opens<NewsWindow>]
        public WindowHandle? Window = null;

        /// <summary>
        /// Shares its simple name with the class beside Opener, so "is: Namesake" fits two types
        /// and is reported as ambiguous.
        /// </summary>
        public sealed class Namesake : DataAsset;
    }

    private sealed class Namesake : DataAsset;
}
