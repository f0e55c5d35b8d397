namespace Bramblemane.Game;

/// <summary>
/// Whose save this is. Its sums, and all in it that the server has not heard of yet, belong to this account and to no other.
/// </summary>
public sealed class AccountModel
{
    /// <summary>Empty before the first login.</summary>
    public string Id = "";

    /// <summary>
    /// The last request that gave or took something and was answered. An account that does not know it was set back, as by an
    /// older copy of the server's accounts.
    /// </summary>
    public string LastRequest = "";

    /// <summary>What only the server writes, as it last told: gifts taken, seasons bought.</summary>
    public AccountRecords Records = [];

    /// <summary>The player has not taken the welcome gift yet, but the balances hold its money already.</summary>
    public bool HoldsGift;
}

public sealed class AccountRecords : SerializableDictionary<string, string>;

public sealed class AccountController(AccountModel model, DataMonitor monitor)
{
    public void SetLastRequest(string number)
    {
        if (number.Length > 0 && number != model.LastRequest)
        {
            model.LastRequest = number;
            monitor.SetChanged();
        }
    }

    public void SetRecord(string key, string value)
    {
        model.Records[key] = value;
        monitor.SetChanged();
    }
}
