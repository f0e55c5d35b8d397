using System.Globalization;
using Bramblemane.Endurance;

// One program in three parts: the referee starts the other two and kills them.
return args switch
{
    ["--serve", var port, var folder] => await Service.Run(int.Parse(port, CultureInfo.InvariantCulture), folder),
    ["--play", var port, var folder, var killedAt, var seed] => new Player(folder, int.Parse(seed, CultureInfo.InvariantCulture))
        .Play(int.Parse(port, CultureInfo.InvariantCulture), long.Parse(killedAt, CultureInfo.InvariantCulture)),
    [] => new Referee(TimeSpan.FromMinutes(1), Environment.TickCount).Judge(),
    ["--minutes", var minutes] => new Referee(TimeSpan.FromMinutes(double.Parse(minutes, CultureInfo.InvariantCulture)), Environment.TickCount).Judge(),
    ["--minutes", var minutes, "--seed", var seed] =>
        new Referee(TimeSpan.FromMinutes(double.Parse(minutes, CultureInfo.InvariantCulture)), int.Parse(seed, CultureInfo.InvariantCulture)).Judge(),
    _ => Help(),
};

static int Help()
{
    Console.Error.WriteLine("""
        Kills the game and its server at random moments while a player earns, spends and saves, and looks whether
        anything was lost or came twice.
          --minutes N   how long; 1 if not given
          --seed N      repeats the moments of an earlier run
        """);
    return 2;
}
