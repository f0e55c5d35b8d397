/*
 * Checks the saved form of SerializableDictionary, which is two parallel lists, "k" for keys and
 * "v" for values, and how much of a damaged one is recovered. The first test writes and reads a
 * nested model through ModelJson. The second feeds broken text straight to the converter, then
 * compares the surviving entries, the warnings in the log and the copy put aside in the profile
 * folder.
 */
using System.Text.Json;

namespace Bramblemane.Game.Tests;

public class SerializableDictionaryTests
{
    private readonly List<string> _warnings = [];

    [Fact]
    public void Dictionaries_inside_dictionaries_survive_saving()
    {
        var model = new Model();
        model.Tastes["cob"] = new Flags { ["apple"] = true, ["beet"] = false };
        model.Tastes["pony"] = [];

        var text = ModelJson.Write(model);
        var read = new Model();
        ModelJson.ReadInto(read, text);

        Assert.Equal("""{"Tastes":{"k":["cob","pony"],"v":[{"k":["apple","beet"],"v":[true,false]},{"k":[],"v":[]}]}}""", text);
        Assert.Equal((true, false, 0), (read.Tastes["cob"]["apple"], read.Tastes["cob"]["beet"], read.Tastes["pony"].Count));
    }

    /// <summary>
    /// Lists of unequal length are paired up to the shorter one, a repeated key keeps its last
    /// value, and a null key is left out without a warning. Text that is no object at all gives an
    /// empty dictionary, also silently.
    /// </summary>
    [Theory]
    [InlineData("""{"k":["a","b"],"v":[1,2]}""", "a1 b2", "")]
    [InlineData("""{"k":["a","a"],"v":[1,2]}""", "a2", "")]
    [InlineData("""{"k":[]}""", "", "")]
    [InlineData("""{"k":["a","b","c"],"v":[1,2]}""", "a1 b2", "Keys and Values count mismatch: 3 / 2")]
    [InlineData("""{"k":["a","b"],"v":[1,2,3]}""", "a1 b2", "Keys and Values count mismatch: 2 / 3")]
    [InlineData("""{"k":["a","b"]}""", "", "Keys found but no Values found. Key String Value Int32")]
    [InlineData("""{"v":[1]}""", "", "Keys not found but Values found. Key String Value Int32")]
    [InlineData("""{"k":["a",null,"c"],"v":[1,2,3]}""", "a1 c3", "")]
    [InlineData("""{"k":["a","b"],"v":["x",2]}""", "b2", "Skipped a damaged entry")]
    [InlineData("""[7]""", "", "")]
    public void What_is_whole_in_a_damaged_save_is_kept(string stored, string expected, string warning)
    {
        using var run = GameRun.OfEmptyScene();
        EngineLog.Written += line => _warnings.Add(line.Text);

        var read = JsonSerializer.Deserialize<QuestResourcesDictionary>(
            stored, new JsonSerializerOptions { Converters = { new SerializableDictionaryConverter() } })!;

        Assert.Equal(expected, string.Join(' ', read.Select(pair => pair.Key + pair.Value)));
        Assert.Equal(warning.Length > 0 ? 1 : 0, _warnings.Count);
        Assert.All(_warnings, line => Assert.StartsWith(warning, line, StringComparison.Ordinal));
        // Each case that warns also leaves one file, its name ending in the class name, with the
        // stored text unchanged; a case without a warning leaves none.
        var putAside = Directory.GetFiles(Profile.Folder, "*" + nameof(QuestResourcesDictionary), SearchOption.AllDirectories);
        Assert.Equal(warning.Length > 0 ? [stored] : [], putAside.Select(File.ReadAllText));
    }

    private sealed class Flags : SerializableDictionary<string, bool>;

    private sealed class TastesByBreed : SerializableDictionary<string, Flags>;

    private sealed class Model
    {
        /// <summary>
        /// This is a field, which System.Text.Json skips by default, so the expected text also
        /// shows that ModelJson writes fields.
        /// </summary>
        public TastesByBreed Tastes = [];
    }
}
