namespace Bramblemane.Endurance;

/// <summary>A kind of <see cref="Player"/>, and how hard the referee is on it.</summary>
/// <param name="ServerHaste">How many times faster than the machine's the server's clock goes: pocket money comes by the week.</param>
/// <param name="MostStarts">Then a new player begins: quests, places in the herd and a season's rewards run out.</param>
internal sealed record Role(string Name, Func<string, int, int, int, Player> Create, double MostSecondsOfPlay, int PausesForOneServerKill, int ServerHaste, int MostStarts)
{
    public static Role[] All { get; } =
    [
        new(nameof(Spender), (folder, port, friendsPort, seed) => new Spender(folder, port, friendsPort, seed),
            MostSecondsOfPlay: 6, PausesForOneServerKill: 4, ServerHaste: 50_000, MostStarts: int.MaxValue),
        new(nameof(Rider), (folder, port, friendsPort, seed) => new Rider(folder, port, friendsPort, seed),
            MostSecondsOfPlay: 14, PausesForOneServerKill: 8, ServerHaste: 1, MostStarts: 25),
    ];
}
