using System.Text.Json;
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>
/// Lives in the areas and does by mouse what players do. Whenever a kill falls, the books must balance: money and bag hold
/// exactly what the deeds found in the save have brought and cost. All the while the rider is in a room on a server for friends.
/// </summary>
internal sealed class Rider(string folder, int port, int friendsPort, int seed) : Player(folder, port, friendsPort)
{
    private const string SavedPlayerName = "Busy player";
    private const int MostStepsOfDeed = 90 * Clock.StepsPerSecond;

    private readonly Random _random = new(seed);
    private readonly Ledger<int[]> _ledger = new(folder);
    private int[] _shown = [];
    private bool _isOpeningRoom;

    private static Deed[] Deeds { get; } =
        [new Befriending(), new Questing(), new Shopping(), new Crafting(), new Breeding(), new Decorating(), new Claiming(), new Collecting(), new Rising()];

    protected override int Haste => 8;

    private string OpeningFile => Path.Combine(Folder, "opening.json");

    /// <summary>As long as the number of rooms that were opened.</summary>
    private FileInfo Rooms => new(Path.Combine(Folder, "rooms"));

    public override string Play(long killedAt)
    {
        if (killedAt == 0)
        {
            Make();
        }

        var lines = _ledger.Read();
        var area = ChooseArea();
        using var host = Start(area);
        foreach (var _ in Verbs.WaitForArea())
        {
            Step(1);
        }

        _shown = Count();
        if ((CompareCounts(lines, killedAt) ?? Balance() ?? Deeds.Select(deed => deed.FindMistake()).FirstOrDefault(found => found is not null)) is { } mistake)
        {
            return mistake;
        }

        _ledger.Restart(_shown);
        Console.WriteLine($"{Checked} {string.Join(", ", Deeds.Select((deed, number) => $"{_shown[number]} {deed.Name}"))}, {(Rooms.Exists ? Rooms.Length : 0)} rooms");
        var possible = Array.FindAll(Deeds, deed => deed.Area == area);
        for (var turn = _random.Next(possible.Length); host.Errors.Count == 0; turn++)
        {
            Do(StoryVerbs.ReadThrough());
            OpenRoom();
            Do(possible[turn % possible.Length] is { CanDo: true } next ? next.Do() : []);
        }

        return string.Join('\n', host.Errors.Select(error => $"{error}\n{error.StackTrace}"));
    }

    /// <summary>The first, and one in place of each that ended with its server.</summary>
    private void OpenRoom()
    {
        var rooms = Core.Get<MultiplayerManager>()!;
        if (rooms.InRoom || _isOpeningRoom)
        {
            return;
        }

        _isOpeningRoom = true;
        rooms.CreateRoom(isOpen =>
        {
            _isOpeningRoom = false;
            File.AppendAllText(Rooms.FullName, isOpen ? "." : "");
        });
    }

    private static int[] Count() => Array.ConvertAll(Deeds, deed => deed.Count);

    /// <summary>How many treats are thrown depends on the horse, and the first clothes come into the bag when a shop first looks for them.</summary>
    private static bool IsInTheBooks(AssetDBEntryAsset item) => item != Befriending.Treat && !User.Customization.HaveCustomizationApplied(item);

    /// <summary>Before the first kill. The first visit to the yard puts what stands there into the bag.</summary>
    private void Make()
    {
        using (Start(BramblemaneGame.ManagersScene))
        {
            Step(2);
            if (!Answer(Assets.Get<SavedPlayer>(SavedPlayerName).Make))
            {
                throw new InvalidOperationException($"{SavedPlayerName} could not be made.");
            }

            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("The free sample is due"), false);
        }

        using (Start(Decorating.Yard))
        {
            Do(Verbs.WaitForArea().Then(StoryVerbs.ReadThrough));
        }
    }

    /// <summary>One after the other, so that a short run too sees them all.</summary>
    private string ChooseArea()
    {
        var areas = Deeds.Select(deed => deed.Area).Distinct().ToArray();
        var visits = Path.Combine(Folder, "visits");
        File.AppendAllText(visits, ".");
        return areas[new FileInfo(visits).Length % areas.Length];
    }

    /// <summary>The server may have finished one deed of which the game never heard.</summary>
    private string? CompareCounts(List<Ledger<int[]>.Line> lines, long killedAt)
    {
        if (lines.Count == 0)
        {
            return null;
        }

        var states = Ledger<int[]>.SinceSettled(lines, killedAt);
        foreach (var (number, deed) in Deeds.Index())
        {
            // A count may also fall: a bench that is lifted stands nowhere.
            var (least, most) = (states.Min(counts => counts[number]), states.Max(counts => counts[number]));
            if (_shown[number] < least || _shown[number] > most + (deed.AsksServer ? 1 : 0))
            {
                return $"In the last second {least} to {most} {deed.Name} were shown, and now there are {_shown[number]}.";
            }
        }

        return null;
    }

    /// <summary>What no deed explains must be what the first start found.</summary>
    private string? Balance()
    {
        var owned = Assets.AllOf<AssetDBEntryAsset>().Select(item => new Entry(item.Name, User.Items.NumberOfItem(item)));
        var unexplained = owned.Append(Entry.Coins(User.Currency.Soft)).Append(Entry.Gems(User.Currency.Hard))
            .Concat(Deeds.SelectMany(deed => deed.Entries).Select(entry => entry with { Amount = -entry.Amount }))
            .Where(entry => Assets.Find<AssetDBEntryAsset>(entry.What) is not { } item || IsInTheBooks(item))
            .AggregateBy(entry => entry.What, 0, (sum, entry) => sum + entry.Amount)
            .ToDictionary();
        if (!File.Exists(OpeningFile))
        {
            File.WriteAllText(OpeningFile + ".new", JsonSerializer.Serialize(unexplained));
            File.Move(OpeningFile + ".new", OpeningFile);
        }

        var opening = JsonSerializer.Deserialize<Dictionary<string, int>>(File.ReadAllText(OpeningFile))!;
        var wrong = unexplained.Where(line => line.Value != opening[line.Key]).Select(line => $"{line.Value - opening[line.Key]:+0;-0} {line.Key}").ToList();
        return wrong.Count == 0 ? null : $"The books do not balance: {string.Join(", ", wrong)}.";
    }

    /// <summary>A deed that waits for what never comes, as the answer of a dead server, is given up.</summary>
    private void Do(IEnumerable<string> verb)
    {
        foreach (var _ in verb.Take(MostStepsOfDeed).Then(Verbs.LetGo))
        {
            Step(1);
            if (_shown.Length > 0 && Count() is var counts && !counts.SequenceEqual(_shown))
            {
                _ledger.Write(_shown = counts);
            }
        }
    }
}
