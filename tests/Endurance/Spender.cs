using System.Globalization;
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Earns, spends, finds and buys several times a second, so that kills meet saves and requests half done.</summary>
internal sealed class Spender(string folder, int port, int friendsPort, int seed) : Player(folder, port, friendsPort)
{
    private const int FirstCoins = 100;
    private const int CoinsInPurse = 15;
    private const int CatPrice = 35;

    private readonly Random _random = new(seed);
    private readonly Ledger<State> _ledger = new(folder);
    private readonly TimedEvent _note = new() { tickTime = long.MaxValue };
    private State _shown = new(0, FirstCoins, 0);
    private int _rewards;
    private bool _isBuying;

    /// <summary>Found once with every change, and so counts them.</summary>
    private static AssetDBEntryAsset Counter => Assets.Get<AssetDBEntryAsset>("Daisy");

    /// <summary>Bought from the server.</summary>
    private static AssetDBEntryAsset Apple => Assets.Get<AssetDBEntryAsset>("Windfall apple");

    /// <summary>Holds coins that the game shows at once and the server credits when it hears of the purse.</summary>
    private static AssetDBEntryAsset Purse => Assets.Get<AssetDBEntryAsset>("Lost purse");

    /// <summary>Paid for at the server, and made by the game alone.</summary>
    private static AssetDBEntryAsset Cat => Assets.Get<AssetDBEntryAsset>("Mill cat");

    /// <summary>Comes with each cat.</summary>
    private static AssetDBEntryAsset Place => Assets.Get<AssetDBEntryAsset>("Companion place");

    private static IAPManager Store => Core.Get<IAPManager>()!;

    private static int ApplePrice => Apple.GetComponent<AssetDBShoppingComponent>()!.PriceSoftCurrency;

    public override string Play(long killedAt)
    {
        using var host = Start(BramblemaneGame.ManagersScene);
        Step(2);
        while (!Answer(done => Core.Get<BackendManager>()!.RequestToken(success => done(success))) || !Answer(Core.Get<UserManager>()!.LoadOnlineUser))
        {
            Step(5);
        }

        while (!Answer(Store.Initialize))
        {
            Step(5);
        }

        if ((FindMistake(killedAt) ?? CountCats()) is { } mistake)
        {
            return mistake;
        }

        _ledger.Restart(_shown);
        Console.WriteLine($"{Checked} {_shown.Serial} changes, {User.Companions.Befriended.Count} cats");
        while (true)
        {
            Step(_random.Next(1, 12));
            Change();
        }
    }

    private string? FindMistake(long killedAt)
    {
        var lines = _ledger.Read();
        if (lines.Count == 0)
        {
            lines.Add(new(0, _shown));
        }

        var found = new State(
            User.Items.NumberOfItem(Counter),
            User.Currency.Soft + (User.Items.NumberOfItem(Apple) * ApplePrice),
            User.Items.NumberOfItem(Apple));
        var note = User.TimedEvents.CountEvents() == 0
            ? [0, 0]
            : User.TimedEvents.Get(0).dataArray.Select(text => int.Parse(text, CultureInfo.InvariantCulture)).ToArray();
        var noted = note[0];
        _rewards = note[1];
        _shown = found;
        var last = lines[^1].State;
        var settled = Ledger<State>.SinceSettled(lines, killedAt)[0];
        var expected = lines.FindLast(line => line.State.Serial == found.Serial)?.State ?? last;
        return found.Serial < settled.Serial
            ? $"Lost: change {settled.Serial} was shown for a second, {found.Serial} is the last one left. {DescribeStall(lines, found.Serial, killedAt)}"
            : found.Serial > last.Serial ? $"Change {found.Serial} was never shown, only {last.Serial}."
            : found.Earned != expected.Earned ? $"After change {found.Serial} the player had earned {expected.Earned} coins, now {found.Earned}."
            : noted != found.Serial ? $"The file knows change {noted}, the inventory {found.Serial}."
            : found.Apples < settled.Apples ? $"Lost: {settled.Apples} apples were shown for a second, {found.Apples} are left."
            : found.Apples > last.Apples + 1 ? $"{last.Apples} apples were bought and at most one was on its way, now there are {found.Apples}."
            : null;
    }

    private static string? CountCats()
    {
        var paid = Core.Get<BackendManager>()!.Purchases.GetValueOrDefault(Cat.Id);
        var (cats, places) = (User.Companions.Befriended.Count, User.Items.NumberOfItem(Place));
        return cats == paid && places == paid ? null : $"{paid} cats were paid for, and there are {cats} with {places} places.";
    }

    /// <summary>Tells a machine that gave the game no time from a save that took too long: changes come at least five times a second.</summary>
    private static string DescribeStall(List<Ledger<State>.Line> lines, int lastKept, long killedAt)
    {
        long[] times = [.. lines.SkipWhile(line => line.State.Serial <= lastKept).Select(line => line.Time), killedAt];
        var longest = times.Zip(times.Skip(1), (before, after) => after - before).DefaultIfEmpty().Max();
        return $"Of the {killedAt - times[0]} ms that the first lost change was shown, the game stood still for {longest} ms on end.";
    }

    /// <summary>One thing a player does. What belongs together is in three storage groups, and must never come apart.</summary>
    private void Change()
    {
        if (!_isBuying && User.Currency.Soft >= ApplePrice && _random.Next(10) == 0)
        {
            Buy();
            return;
        }

        if (_random.Next(8) == 0)
        {
            BuyCatOrGems();
            return;
        }

        var coins = _random.Next(10) switch
        {
            0 => FindPurse(),
            1 => ReachLevel(),
            _ => EarnOrSpend(),
        };
        User.Items.PickupItem(Counter);
        _note.dataArray = [(_shown.Serial + 1).ToString(CultureInfo.InvariantCulture), _rewards.ToString(CultureInfo.InvariantCulture)];
        User.TimedEvents.RemoveRange(0, User.TimedEvents.CountEvents());
        User.TimedEvents.Add(_note);
        Show(_shown with { Serial = _shown.Serial + 1, Earned = _shown.Earned + coins });
    }

    private int EarnOrSpend()
    {
        var coins = _random.Next(-Math.Min(20, User.Currency.Soft), 30);
        User.Currency.AddSoft(coins);
        User.Currency.TakeSoft(-coins);
        return coins;
    }

    private static int FindPurse()
    {
        User.Items.PickupItem(Purse);
        User.Currency.UpdateSoft(User.Currency.Soft + CoinsInPurse);
        return CoinsInPurse;
    }

    /// <summary>The next level of all tracks that was not rewarded yet. Those that give a place are passed over: places count the cats.</summary>
    private int ReachLevel()
    {
        var next = Assets.AllOf<Harmony>()
            .SelectMany(track => track.LevelDatas.Select((level, number) => (track.Id, Number: number, Coins: level.SoftCurrencyReward, level.ItemRewards)))
            .Where(level => level.Coins > 0 && level.ItemRewards.All(reward => reward.Item != Place))
            .ElementAtOrDefault(_rewards);
        if (next.Coins == 0)
        {
            return EarnOrSpend();
        }

        _rewards++;
        User.RewardPackage.Collect(next.Id, next.Number);
        User.Currency.UpdateSoft(User.Currency.Soft + next.Coins);
        return next.Coins;
    }

    private void Buy()
    {
        _isBuying = true;
        Core.Get<BackendManager>()!.BuyItem(Apple.Id, ApplePrice, "CC", error =>
        {
            _isBuying = false;
            if (error.Length == 0)
            {
                User.Currency.UpdateSoft(User.Currency.Soft - ApplePrice);
                User.Items.UpdateItem(Apple, 1);
                Show(_shown with { Apples = _shown.Apples + 1 });
            }
        });
    }

    /// <summary>The player waits for the answer: a purchase is held back while earnings keep coming, and would seldom meet a kill.</summary>
    private void BuyCatOrGems()
    {
        var backend = Core.Get<BackendManager>()!;
        if (Answer(done => backend.BuyItem(Cat.Id, CatPrice, "GC", Store.ActiveIAPStore, error => done(error.Length == 0))))
        {
            Store.DeliverCompanion(Cat);
        }
        else
        {
            Answer(done => backend.BuyProduct("hard_bag", error => done(error.Length == 0)));
        }
    }

    private void Show(State state)
    {
        _shown = state;
        _ledger.Write(state);
    }

    /// <summary>After the player's change number <paramref name="Serial"/>: all coins earned less those spent at home, and the apples bought.</summary>
    private sealed record State(int Serial, int Earned, int Apples);
}
