namespace Bramblemane.Game.Tests;

public class UtilityTests
{
    [Fact]
    public void A_weighted_pick_falls_to_each_item_as_often_as_its_weight_says()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(2);

        Assert.Equal(
            [1, 1, 1, 1, 1, 1, 2, 2, 2, 2, 2],
            Enumerable.Range(0, 11).Select(draw => Weighter.Pick([0, 5, 5], draw)));
        Assert.Equal([-1, -1, -1, 1], new int[][] { [], [0, 0], [-3], [0, 1] }.Select(Weighter.Weigh));
        Assert.All(run.Errors, error => Assert.Equal("Max points in the list is zero. ", error.Text));
    }

    [Theory]
    [InlineData("kit@lull.example", true)]
    [InlineData("Maud Fallow <maud.fallow@post.lull.example>", true)]
    [InlineData(" kit@lull.example\n", true)]
    [InlineData("kit@lull.example\nBcc: all@lull.example", false)]
    [InlineData(".kit@lull.example", false)]
    [InlineData("kit@-lull.example", false)]
    [InlineData("kit@lull", false)]
    [InlineData("", false)]
    public void Addresses_of_mail_are_told_from_slips(string text, bool expected) =>
        Assert.Equal(expected, ValidateEmail.Validate(text));

    [Theory]
    [InlineData("SuperRare", "Super Rare")]
    [InlineData("TimeLocked", "Time Locked")]
    [InlineData("Common", "Common")]
    [InlineData("AlpacaVillage2023", "Alpaca Village 2023")]
    public void Names_in_code_read_as_words(string name, string expected) => Assert.Equal(expected, name.SplitCase());

    [Theory]
    [InlineData(0, 0, 1, -1, -1, 1, 0)]
    [InlineData(0, 0, 1, 0, 2, 0, 1)]
    [InlineData(3, 4, 0, 0, 0, 0, 5)]
    public void The_way_to_a_line_ends_at_its_ends(float x, float y, float fromX, float fromY, float toX, float toY, float expected) =>
        Assert.Equal(expected, VectorUtils.DistanceToLine(new(x, y), new(fromX, fromY), new(toX, toY)));

    [Fact]
    public void Random_elements_never_repeat_and_leave_the_source_alone()
    {
        int[] source = [1, 2, 3];

        Assert.Equal(source, source.GetRandomElements(3).Order());
        Assert.Equal(source, source.GetRandomElements(9));
        Assert.Equal([1, 2, 3], source);
        Assert.Equal(3, source.GetRandomElement(1, 2));
        Assert.Null(new[] { "x" }.GetRandomElement("x"));
    }

    [Fact]
    public void Names_are_saved_as_places_that_read_back_whatever_was_saved()
    {
        using var run = GameRun.OfGame();
        var names = PlayerNames.Get();

        Assert.Equal("Nell HollyBrook", names.FullNameFrom(PlayerNames.IndexesToString(
            names.GetUnsortedIndexFirstName("Nell"), names.GetUnsortedIndexLastName1("Holly"), names.GetUnsortedIndexLastName2("Brook"))));
        Assert.Equal(names.FullNameFrom(0, 0, 0), names.FullNameFrom("999 x"));
        Assert.Matches("^[A-Z][a-z]+$", HorseNames.GetRandomHorseName());
    }

    [Fact]
    public void Log_lines_join_any_values_and_tables_align_them()
    {
        using var run = GameRun.OfEmptyScene();
        var lines = new List<string>();
        EngineLog.Written += line => lines.Add(line.Text);

        Log.D("a", null, 5);
        Log.T("ab", 12, "four", null);

        Assert.Equal(["a (null) 5 ", "-------------\n| ab   | 12 |\n| four |    |\n-------------\n"], lines);
        Assert.Throws<ArgumentException>(() => Log.T("alone"));
    }
}
