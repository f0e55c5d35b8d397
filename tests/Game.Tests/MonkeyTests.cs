using System.Globalization;

namespace Bramblemane.Game.Tests;

public sealed class MonkeyTests(ITestOutputHelper output) : IDisposable
{
    private static readonly string[] Areas = ["Wetfoot Meadow", "Wornstone", "Lastgate", "Stable at Lastgate", "Low Tidings", "Mutterwood"];

    private static readonly double Minutes = double.Parse(Environment.GetEnvironmentVariable("BRAMBLEMANE_MONKEY") ?? "2", CultureInfo.InvariantCulture);

    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");

    public void Dispose() => _profile.Delete(recursive: true);

    [Theory]
    [InlineData("New player", 0)]
    [InlineData("Mid game", 1)]
    [InlineData("Rich player", 2)]
    public void Senseless_input_breaks_nothing(string player, int place)
    {
        var seed = (GameRun.FirstSeed * 10) + place;
        GameRun.MakePlayer(player, _profile.FullName);
        var area = Areas[(GameRun.FirstSeed + place) % Areas.Length];
        using var run = GameRun.OfGame(new RunOptions { SceneName = area, ProfileFolder = _profile.FullName }).WaitForArea();

        output.WriteLine(new Monkey(run, seed).Play(TimeSpan.FromMinutes(Minutes)));
    }
}
