/*
 * Runs one executable in three ways, chosen by the arguments. Without --serve or --play, Judge
 * sets a Referee on each Role, and the referees start the same executable again as servers and
 * games. A game's Play returns just when something went wrong, so Fail turns its answer into exit
 * code 1; a run in which nothing was lost or doubled gives 0.
 */
using System.Globalization;
using Bramblemane.Endurance;

// One program in three parts: a referee starts the other two and kills them.
return args switch
{
    ["--serve", var port, var folder, var haste, var isForFriends] => await Service.Run(Number(port), folder, Number(haste), bool.Parse(isForFriends)),
    ["--play", var role, var port, var friendsPort, var folder, var killedAt, var seed] =>
        Fail(Role.All.Single(known => known.Name == role).Create(folder, Number(port), Number(friendsPort), Number(seed)).Play(long.Parse(killedAt, CultureInfo.InvariantCulture))),
    [] => await Judge(1, Environment.TickCount),
    ["--minutes", var minutes] => await Judge(Number(minutes), Environment.TickCount),
    ["--minutes", var minutes, "--seed", var seed] => await Judge(Number(minutes), Number(seed)),
    _ => Help(),
};

static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

static async Task<int> Judge(int minutes, int seed)
{
    Console.WriteLine($"Playing {minutes} minutes with --seed {seed}");
    // Referee.Judge blocks its thread, so Task.Run lets both roles play at the same time, with the
    // same seed. A failure in one does not stop the other.
    var verdicts = await Task.WhenAll(Role.All.Select(role => Task.Run(new Referee(role, TimeSpan.FromMinutes(minutes), seed).Judge)));
    if (verdicts.Contains(false))
    {
        return 1;
    }

    Console.WriteLine("In all that, nothing was lost and nothing came twice.");
    return 0;
}

static int Fail(string mistake)
{
    Console.WriteLine(mistake);
    return 1;
}

static int Help()
{
    Console.Error.WriteLine("""
        Kills two games and their servers at random moments, and looks whether anything was lost or came twice. One player
        earns, spends and saves; the other befriends, finishes quests, shops, crafts, breeds, decorates and claims.
          --minutes N   how long; 1 if not given
          --seed N      repeats the moments of an earlier run
        """);
    return 2;
}
