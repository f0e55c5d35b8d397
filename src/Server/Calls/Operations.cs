using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>
/// Everything a game can ask, by name. Each request is idempotent by its number and runs as one change of the database: when it is answered it is
/// stored, and when its number was answered before, that answer is given again and nothing else happens.
/// </summary>
internal sealed class Operations(GameServices services)
{
    private const int MostNumberLength = 64;

    private readonly Dictionary<string, Func<Call, JsonElement, object?>> _byName = new(StringComparer.Ordinal);

    public void Add<T>(Func<Call, T, object?> run)
        where T : Request => _byName.Add(typeof(T).Name, (call, arguments) => run(call, RequestReader.Read<T>(arguments)));

    /// <summary>A function whose reply wraps its result as a text, or names an error.</summary>
    public void AddFunction<T>(Func<Call, T, object?> run)
        where T : Request => Add<T>((call, request) =>
        run(call, request) is { } value ? new { result = JsonSerializer.Serialize(value, WireFormat.Options) } : new object());

    public string Run(string name, string token, string requestNumber, JsonElement arguments)
    {
        if (!_byName.TryGetValue(name, out var run))
        {
            throw new ServiceException(ServiceErrorCode.NotFound, "There is no such request.");
        }

        if (requestNumber.Length > MostNumberLength)
        {
            throw new ServiceException(ServiceErrorCode.InvalidRequest, "The number of the request is too long.");
        }

        try
        {
            return services.Database.Write(() => RunForPlayer(run, token, requestNumber, arguments));
        }
        catch (FunctionRefusal refusal)
        {
            return JsonSerializer.Serialize(new { error_code = refusal.Code, error_message = refusal.Message }, WireFormat.Options);
        }
    }

    private string RunForPlayer(Func<Call, JsonElement, object?> run, string token, string requestNumber, JsonElement arguments)
    {
        var account = services.Accounts.FindByToken(token)
            ?? throw new ServiceException(ServiceErrorCode.NotLoggedIn, "This game has to log in again.");
        if (requestNumber.Length > 0 && services.Accounts.FindReply(account, requestNumber) is { } earlier)
        {
            return earlier;
        }

        var before = JsonSerializer.Serialize(account);
        var reply = JsonSerializer.Serialize(run(new Call(services, account), arguments), WireFormat.Options);
        if (requestNumber.Length > 0)
        {
            services.Accounts.RememberReply(account, requestNumber, reply);
        }

        if (JsonSerializer.Serialize(account) != before)
        {
            services.Accounts.Save(account);
        }

        services.StoreTime();
        return reply;
    }
}
