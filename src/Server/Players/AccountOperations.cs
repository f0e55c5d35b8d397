/*
 * Opens a player's account at login and answers what the game asks or reports about it afterwards.
 * LogIn runs as one database write: it finds or creates the account by device key, checks the
 * folder, notes the times, saves, and returns a session token with the state from Describe. The
 * handlers from AddTo then work on call.Account. The welcome gift spans several calls: LogIn notes
 * whether it was credited before, Welcome offers and credits it, and GiftIsStored ends the offer.
 */
using System.Globalization;
using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>The login, what a game is told at its start, and the records kept for each player.</summary>
internal static class AccountOperations
{
    /// <summary>
    /// This limit and the next are checked after the new entries are in, and are inclusive: 50
    /// records pass, 51 are refused.
    /// </summary>
    private const int MostRecords = 50;
    private const int MostStatistics = 100;
    /// <summary>
    /// Leaves room beyond the widest zones in use, +14 and -12 hours.
    /// </summary>
    private static readonly TimeSpan FarthestZone = TimeSpan.FromHours(15);

    /// <summary>
    /// Handlers that write to the account are registered with Add, those that only look something
    /// up with AddQuestion.
    /// </summary>
    public static void AddTo(Operations operations)
    {
        operations.Add<Request.GateKeeper>((call, _) => Welcome(call));
        operations.Add<Request.GiftIsStored>((call, _) =>
        {
            // Set only when the game reports back; until then Welcome offers the gift again.
            call.Account.IsWelcomed = true;
            return new object();
        });
        operations.Add<Request.RestoreAccount>(Restore);
        operations.AddQuestion<Request.ServerTimeTicks>((call, _) => TicksText(call.UtcNow));
        operations.Add<Request.ServerTimeTicksLocal>((call, request) =>
        {
            // Kept on the account, because the daily gift later works out the local morning from
            // it.
            call.Account.UtcOffset = ReadZone(request.TimeDiff);
            return TicksText(call.LocalNow);
        });
        // A game that asks for changes from version 7 while 7 is stored gets only the version
        // number; one that asks from 6 gets the records.
        operations.AddQuestion<Request.GetPlayerData>((call, request) =>
            Records(call, request.Keys, request.IfChangedFromDataVersion >= call.Account.DataVersion ? [] : call.Services.Accounts.RecordsOf(call.Account)));
        operations.AddQuestion<Request.GetPlayerReadOnlyData>((call, request) => Records(call, request.Keys, call.Account.ReadOnlyData));
        operations.Add<Request.UpdatePlayerData>((call, request) =>
        {
            // The game counts the versions, so that records which were long on their way never replace newer ones.
            var version = request.DataVersion;
            // An equal version is still written. With 7 stored, a 6 changes nothing, and the reply
            // names 7.
            if (version < call.Account.DataVersion)
            {
                return new VersionReply(call.Account.DataVersion);
            }

            foreach (var (key, text) in request.Data)
            {
                call.Services.Accounts.SaveRecord(call.Account, key, text);
            }

            if (call.Services.Accounts.CountRecords(call.Account) > MostRecords)
            {
                throw new ServiceException(ServiceErrorCode.TooMuch, "A player has so many records only.");
            }

            call.Account.DataVersion = version;
            return new VersionReply(version);
        });
        operations.AddQuestion<Request.GetTitleData>((call, request) => request.Keys is { } keys
            ? call.Services.TitleDataOf(call.Account).Where(text => keys.Contains(text.Key)).ToDictionary()
            : call.Services.TitleDataOf(call.Account));
        operations.Add<Request.UpdateStatistics>((call, request) =>
        {
            foreach (var statistic in request.Statistics)
            {
                call.Account.Statistics[statistic.Name] = statistic.Value;
            }

            return call.Account.Statistics.Count <= MostStatistics
                ? new object()
                : throw new ServiceException(ServiceErrorCode.TooMuch, "A player has so many statistics only.");
        });
    }

    /// <summary>Opens the account of a device, and makes one for a new device.</summary>
    public static LoginReply LogIn(GameServices services, JsonElement arguments)
    {
        // Read outside the write, so that a request that cannot be read stops before the database
        // is touched.
        var login = RequestReader.Read<Request.Login>(arguments);
        return services.Database.Write(() =>
        {
            var now = services.Clock.UtcNow;
            var known = services.Accounts.FindByDevice(login.DeviceKey);
            var account = known ?? CreateAccount(services, login.DeviceKey, now);
            // Can throw, so it comes before the login changes times, name or balances.
            MoveIn(account, login, services.Database.Folder);
            account.UtcOffset = login.TimeDiff is { } timeDiff ? ReadZone(timeDiff) : account.UtcOffset;
            // Taken before it is overwritten, because the reply names the login before this one.
            var lastLogin = account.LastLogin;
            account.FirstLogin ??= now;
            account.LastLogin = now;
            account.DisplayName = login.DisplayName.Length > 0 ? login.DisplayName : account.DisplayName;
            // Becomes is_credited in Welcome. Say a player has 100 and the gift is 50: this login
            // shows 100, Welcome credits 50 and reports false, and the game adds them to its
            // display. If the game ends before GiftIsStored, the next login shows 150 and Welcome
            // reports true.
            account.HadGiftAtLogin = account.HasGift;
            // Comes before Save and Describe, so that what it changes on the account is both
            // stored and told.
            PocketMoney.Collect(new Call(services, account));
            services.Accounts.Save(account);
            services.StoreTime();
            return new LoginReply
            {
                PlayerId = account.PlayerId,
                EntityToken = new EntityToken(account.EntityId, "title_player_account", services.Accounts.OpenSession(account)),
                NewlyCreated = known is null,
                LastLogin = lastLogin,
                Payload = Describe(services, account),
            };
        });
    }

    /// <summary>
    /// The difference comes in ticks, so one hour is 36000000000. Exactly 15 hours either way is
    /// still accepted.
    /// </summary>
    private static TimeSpan ReadZone(long timeDiff)
    {
        var difference = TimeSpan.FromTicks(timeDiff);
        return difference >= -FarthestZone && difference <= FarthestZone
            ? difference
            : throw new ServiceException(ServiceErrorCode.InvalidRequest, "There is no such time zone.");
    }

    /// <summary>
    /// Whoever copies a profile copies its key. So the account stays with the folder that it was last played from, until a game has seen
    /// that the profile is no longer there.
    /// </summary>
    private static void MoveIn(Account account, Request.Login login, string serverFolder)
    {
        // Passes when no folder is on record, when it is the same one, or when the game names the
        // recorded one as its last. Otherwise the refusal carries the recorded folder as its
        // message.
        if (account.Folder.Length > 0 && Path.GetFullPath(account.Folder, serverFolder) is var last && last != login.Folder && last != login.LastFolder)
        {
            throw new ServiceException(ServiceErrorCode.PlayedElsewhere, last);
        }

        // Relative to the server's folder, so that both can move together: /a/data and /a/save
        // give ../save, which from /b/data means /b/save. Empty text leaves the account free for
        // whichever folder comes next.
        account.Folder = login.Folder.Length > 0 ? Path.GetRelativePath(serverFolder, login.Folder) : "";
    }

    private static Account CreateAccount(GameServices services, string deviceKey, DateTime now)
    {
        var account = services.Accounts.Create(deviceKey, now);
        foreach (var (currency, amount) in services.Content.NewAccount.Balances)
        {
            account.AddCurrency(currency, amount);
        }

        return account;
    }

    /// <summary>The player's own server trusts the player's save, as it trusts reports of what was found in the world.</summary>
    private static PlayerInfo Restore(Call call, Request.RestoreAccount save)
    {
        var account = call.Account;
        (account.Balances[CurrencyCodes.Soft], account.Balances[CurrencyCodes.Hard], account.Balances[CurrencyCodes.Event]) = (save.Soft, save.Hard, save.Event);
        account.Items = Count(save.Items.Where(item => call.Services.Content.IsItem(item.Id)));
        account.Purchases = Count(save.Purchases);
        // The marks of daily and one-time gifts are among these records, so they become what the
        // save says.
        account.ReadOnlyData = new(save.Records);
        // With the version at 0 and the old records dropped, the game can send its records again
        // under the version it has reached.
        account.DataVersion = 0;
        call.Services.Accounts.DropRecords(account);
        account.IsWelcomed = save.IsWelcomed;
        // A save that was welcomed or holds the gift counts as paid. Otherwise CreditGift adds it,
        // which must come after the balances are set, or they would overwrite it.
        account.HasGift = save.IsWelcomed || save.HoldsGift;
        CreditGift(call);
        return Describe(call.Services, account);
    }

    /// <summary>
    /// Only positive counts remain, and the first of a repeated id wins, since ToDictionary would
    /// throw on a second: a 2, a 5 and b 0 give just a 2.
    /// </summary>
    private static Dictionary<string, int> Count(IEnumerable<ItemChange> things) =>
        things.Where(thing => thing.Count > 0).DistinctBy(thing => thing.Id).ToDictionary(thing => thing.Id, thing => thing.Count);

    private static PlayerInfo Describe(GameServices services, Account account) => new()
    {
        AccountInfo = new AccountInfo { Created = account.Created, FirstLogin = account.FirstLogin },
        PlayerProfile = new PlayerProfile { DisplayName = account.DisplayName },
        VirtualCurrencies = new Dictionary<string, int>
        {
            [CurrencyCodes.Soft] = account.Balance(CurrencyCodes.Soft),
            [CurrencyCodes.Hard] = account.Balance(CurrencyCodes.Hard),
            [CurrencyCodes.Event] = account.Balance(CurrencyCodes.Event),
        },
        Inventory = [.. account.Items.Select(item => new ItemInstance(item.Key, item.Value))],
        TitleData = services.TitleDataOf(account).ToDictionary(),
        UserData = services.Accounts.RecordsOf(account).ToDictionary(pair => pair.Key, pair => new PlayerRecord(pair.Value)),
        UserDataVersion = account.DataVersion,
        UserReadOnlyData = account.ReadOnlyData.ToDictionary(pair => pair.Key, pair => new PlayerRecord(pair.Value)),
        Purchases = account.Purchases,
        AppliedRequests = services.Accounts.AnsweredRequests(account),
    };

    /// <summary>
    /// Can be called again and again: the offer is repeated until IsWelcomed is set, while HasGift
    /// keeps CreditGift from paying twice.
    /// </summary>
    private static object Welcome(Call call)
    {
        if (call.Account.IsWelcomed || call.Services.Content.NewAccount.Gift is not { } gift)
        {
            return new object();
        }

        CreditGift(call);
        return new
        {
            gift = new
            {
                message = gift.Message,
                items = gift.ItemIds,
                hard_currency = gift.Hard,
                soft_currency = gift.Soft,
                is_credited = call.Account.HadGiftAtLogin,
            },
        };
    }

    /// <summary>The game adds the gift to what it shows without telling anybody, so the account gets its money here, once.</summary>
    private static void CreditGift(Call call)
    {
        if (!call.Account.HasGift && call.Services.Content.NewAccount.Gift is { } gift)
        {
            call.Account.HasGift = true;
            call.Account.AddCurrency(CurrencyCodes.Soft, gift.Soft);
            call.Account.AddCurrency(CurrencyCodes.Hard, gift.Hard);
        }
    }

    /// <summary>The game drops the first character and reads the rest.</summary>
    private static string TicksText(DateTime time) => "t" + time.Ticks.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Null keys mean all records, and a key without a record is left out. The version goes along
    /// even when no record does.
    /// </summary>
    private static RecordsReply Records(Call call, string[]? keys, Dictionary<string, string> records)
    {
        return new RecordsReply(
            records.Where(pair => keys is null || keys.Contains(pair.Key)).ToDictionary(pair => pair.Key, pair => new PlayerRecord(pair.Value)),
            call.Account.DataVersion);
    }
}
