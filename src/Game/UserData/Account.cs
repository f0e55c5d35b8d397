namespace Bramblemane.Game;

/// <summary>
/// Whose save this is. Its sums, and all in it that the server has not heard of yet, belong to this account and to no other.
/// </summary>
public sealed class AccountModel
{
    /// <summary>Empty before the first login.</summary>
    public string Id = "";

    /// <summary>What only the server writes, as it last told: gifts taken, seasons bought.</summary>
    public AccountRecords Records = [];
}

public sealed class AccountRecords : SerializableDictionary<string, string>;

public sealed class AccountController(AccountModel model, DataMonitor monitor)
{
    public void SetRecord(string key, string value)
    {
        model.Records[key] = value;
        monitor.SetChanged();
    }
}
