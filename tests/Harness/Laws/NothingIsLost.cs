using System.Globalization;
using System.Text.RegularExpressions;
using Bramblemane.Game;
using Bramblemane.Protocol;
using Bramblemane.Server;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Harness;

/// <summary>
/// Things, animals and money grow fewer only by what the game says of it: its reports name whatever is used or let go, and its
/// requests name each price.
/// </summary>
internal sealed partial class NothingIsLost : Law
{
    private readonly GameServer _server;
    private readonly Dictionary<string, long> _reported = [];
    private Dictionary<string, int> _owned = CountOwned() ?? [];
    private int _callsPaid;
    private string _lost = "";

    public NothingIsLost(GameServer server)
    {
        _server = server;
        AnalyticsLog.Written += Note;
    }

    public override string Fault => $"The player has lost {_lost}";

    public override bool Holds()
    {
        if (CountOwned() is { } owned)
        {
            _lost = string.Join(" and ", _owned
                .Select(had => (What: had.Key, Count: had.Value - owned.GetValueOrDefault(had.Key)))
                .Where(fewer => fewer.Count > 0 && !IsSpent(fewer.What, fewer.Count))
                .Select(lost => $"{lost.Count} {Core.Require<AssetDBManager>().GetById(lost.What)?.Name ?? lost.What}"));
            _owned = owned;
            _reported.Clear();
        }

        return _lost.Length == 0;
    }

    /// <summary>By the ids of items, breeds and currencies; null while nobody plays.</summary>
    private static Dictionary<string, int>? CountOwned()
    {
        if (new Injected<UserManager>().Get?.LocalUser is not { IsLoaded: true } user)
        {
            return null;
        }

        var breeds = user.Horses.Befriended.Select(horse => horse.HorseModel.BreedId)
            .Concat(user.Companions.Befriended.Select(companion => companion.CompanionModel.BreedId));
        return new(
        [
            .. user.Items.UniqueItems.Select(item => KeyValuePair.Create(item.Id, user.Items.NumberOfItem(item))),
            .. breeds.CountBy(breed => breed),
            new(CurrencyCodes.Soft, user.Currency.Soft),
            new(CurrencyCodes.Hard, user.Currency.Hard),
            new(CurrencyCodes.Event, user.Currency.Event),
        ]);
    }

    [GeneratedRegex("price\":(\\d+)", RegexOptions.IgnoreCase)]
    private static partial Regex Price();

    private static int PriceIn(string call) => Price().Match(call) is { Success: true } price ? int.Parse(price.Groups[1].Value, CultureInfo.InvariantCulture) : 0;

    private void Note(AnalyticsEvent reported)
    {
        if (reported[Keys.Id] is string what)
        {
            _reported[what] = _reported.GetValueOrDefault(what) + (reported[Keys.Amount] as long? ?? 1);
        }
    }

    private bool IsSpent(string what, int count) =>
        _reported.GetValueOrDefault(what) >= count || (what is CurrencyCodes.Soft or CurrencyCodes.Hard or CurrencyCodes.Event && IsPaid(count));

    /// <summary>By a request that has just been made, and by each only once. A purchase may bring some of the money back.</summary>
    private bool IsPaid(int sum)
    {
        const int MostCallsSince = 10;
        var calls = _server.Faults.Calls.ToArray();
        var payment = Array.FindIndex(calls, Math.Max(_callsPaid, calls.Length - MostCallsSince), call => PriceIn(call) >= sum);
        _callsPaid = Math.Max(_callsPaid, payment + 1);
        return payment >= 0;
    }
}
