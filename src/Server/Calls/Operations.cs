using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>
/// Everything a game can ask, by name. Each request is idempotent by its number and runs as one change of the database: when it is answered it is
/// stored, and when its number was answered before, that answer is given again and nothing else happens.
/// </summary>
internal sealed class Operations(GameServices services)
{
    private const int MostNumberLength = 64;

    private readonly Dictionary<string, Operation> _byName = new(StringComparer.Ordinal);

    public void Add<T>(Func<Call, T, object?> run)
        where T : Request => _byName.Add(typeof(T).Name, new((call, arguments) => run(call, RequestReader.Read<T>(arguments)), IsQuestion: false));

    /// <summary>
    /// A question may be asked again without harm, so its answer, which can be long, is neither remembered nor written down while others wait.
    /// </summary>
    public void AddQuestion<T>(Func<Call, T, object?> run)
        where T : Request => _byName.Add(typeof(T).Name, new((call, arguments) => run(call, RequestReader.Read<T>(arguments)), IsQuestion: true));

    /// <summary>A function whose reply wraps its result as a text, or names an error.</summary>
    public void AddFunction<T>(Func<Call, T, object?> run)
        where T : Request => Add<T>((call, request) =>
        run(call, request) is { } value ? new { result = JsonSerializer.Serialize(value, WireFormat.Options) } : new object());

    public string Run(string name, string token, string requestNumber, JsonElement arguments)
    {
        if (!_byName.TryGetValue(name, out var operation))
        {
            throw new ServiceException(ServiceErrorCode.NotFound, "There is no such request.");
        }

        if (requestNumber.Length > MostNumberLength)
        {
            throw new ServiceException(ServiceErrorCode.InvalidRequest, "The number of the request is too long.");
        }

        try
        {
            return operation.IsQuestion
                ? JsonSerializer.Serialize(services.Database.Write(() => RunForPlayer(operation, FindPlayer(token), arguments)), WireFormat.Options)
                : services.Database.Write(() => RunOnce(operation, token, requestNumber, arguments));
        }
        catch (FunctionRefusal refusal)
        {
            return JsonSerializer.Serialize(new { error_code = refusal.Code, error_message = refusal.Message }, WireFormat.Options);
        }
    }

    private string RunOnce(Operation operation, string token, string requestNumber, JsonElement arguments)
    {
        var account = FindPlayer(token);
        if (requestNumber.Length > 0 && services.Accounts.FindReply(account, requestNumber) is { } earlier)
        {
            return earlier;
        }

        var reply = JsonSerializer.Serialize(RunForPlayer(operation, account, arguments), WireFormat.Options);
        if (requestNumber.Length > 0)
        {
            services.Accounts.RememberReply(account, requestNumber, reply);
        }

        return reply;
    }

    private object? RunForPlayer(Operation operation, Account account, JsonElement arguments)
    {
        var before = JsonSerializer.Serialize(account);
        var reply = operation.Run(new Call(services, account), arguments);
        if (JsonSerializer.Serialize(account) != before)
        {
            services.Accounts.Save(account);
        }

        services.StoreTime();
        return reply;
    }

    private Account FindPlayer(string token) => services.Accounts.FindByToken(token)
        ?? throw new ServiceException(ServiceErrorCode.NotLoggedIn, "This game has to log in again.");

    private sealed record Operation(Func<Call, JsonElement, object?> Run, bool IsQuestion);
}
