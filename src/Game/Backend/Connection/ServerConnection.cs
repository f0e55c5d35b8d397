using System.Collections.Concurrent;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>
/// Carries requests to the server, one after the other in the order they were asked, and tries again when an answer
/// gets lost. A request that gives or takes something has a number, so that trying again never does it twice.
/// </summary>
internal sealed class ServerConnection : IDisposable
{
    private const int MostTries = 3;

    /// <summary>The user's own server may have to start first.</summary>
    private static readonly TimeSpan LongestOwnAnswer = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan PresenceEvery = TimeSpan.FromSeconds(5);

    private readonly Func<string, Request.Login> _introduce;
    private readonly ConcurrentDictionary<string, string> _unanswered = new();
    private readonly System.Threading.Timer _presence;
    private readonly Lock _turns = new();
    private Task _last = Task.CompletedTask;
    private volatile string _token = "";
    private bool _isSetBack;

    /// <summary>Without a <paramref name="url"/> the user's own server is used, and started when it does not run.</summary>
    /// <param name="introduce">
    /// Says at every login who is there. It is given the folder that the account was last played from, if that was another one.
    /// </param>
    public ServerConnection(string url, Func<string, Request.Login> introduce, TimeSpan? longestAnswer = null)
    {
        _introduce = introduce;

        // Friends meet in their own network, where the proxy that leads out to the web finds nobody.
        Http = url.Length > 0 ? new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(url) } : ServerLauncher.NewClient();
        Http.Timeout = longestAnswer ?? LongestOwnAnswer;
        Http.MaxResponseContentBufferSize = WireFormat.MostAnswerBytes;

        // The server ends a minute after the last sign of life.
        _presence = new System.Threading.Timer(_ => _ = ShowPresence(), null, PresenceEvery, PresenceEvery);
    }

    /// <summary>Knows the way to the server, for the rooms as well.</summary>
    public HttpClient Http { get; }

    /// <summary>The player as this server has known them since the last login.</summary>
    public (string PlayerId, string EntityId) Player { get; private set; } = ("", "");

    /// <summary>
    /// The number of the last request that gave or took something, for the save to remember. It stays when the account was set back to
    /// before it, or nobody would notice at the next start.
    /// </summary>
    public string LastRequest { get; private set; } = "";

    /// <summary>False from a request that got no answer until the server answers again.</summary>
    public bool IsReachable { get; private set; } = true;

    public void Dispose()
    {
        _presence.Dispose();
        Http.Dispose();
    }

    public async Task<LoginReply> LogIn()
    {
        var reply = await InTurn(OpenSession).ConfigureAwait(false);

        // What was never answered is either part of the account just received or will never happen.
        _unanswered.Clear();
        return reply;
    }

    /// <summary>The next request logs in first.</summary>
    public void EndSession() => _token = "";

    public Task<T> Call<T>(Request request) => Ask<T>(PathOf(request), request, "");

    /// <summary>For requests whose number the save keeps.</summary>
    public Task<T> CallOnce<T>(Request request, string number) => Ask<T>(PathOf(request), request, number);

    /// <summary>
    /// For what the player does by hand. Doing the same again after no answer came asks for the first time's
    /// outcome: the player pays once. <paramref name="what"/> names the wish where its arguments differ each time.
    /// </summary>
    public async Task<T> CallOnceForPlayer<T>(Request request, string what = "")
    {
        what = PathOf(request) + (what.Length > 0 ? what : JsonSerializer.Serialize<object>(request));

        // Not while the first is still on its way: both would hear of its success, and the game would show it twice.
        var number = _unanswered.TryRemove(what, out var earlier) ? earlier : NewNumber();
        try
        {
            return await Ask<T>(PathOf(request), request, number).ConfigureAwait(false);
        }
        catch (BackendError error) when (error.Code == ServiceErrorCode.ConnectionError || number == earlier)
        {
            _unanswered.TryAdd(what, number);
            throw;
        }
    }

    public static string NewNumber() => Guid.NewGuid().ToString("N");

    public Task Send(string address, byte[] content) => InTurn(async () =>
    {
        using var request = NewRequest(HttpMethod.Put, address);
        request.Content = new ByteArrayContent(content);
        using var answer = await Http.SendAsync(request).ConfigureAwait(false);
        answer.EnsureSuccessStatusCode();
        return true;
    });

    /// <summary>Files may be large and are fetched beside the requests.</summary>
    public Task<byte[]> Fetch(string address) => Insist(async () =>
    {
        using var request = NewRequest(HttpMethod.Get, address);
        using var answer = await Http.SendAsync(request).ConfigureAwait(false);
        answer.EnsureSuccessStatusCode();
        return await answer.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
    });

    private static string PathOf(Request request) => $"/call/{request.GetType().Name}";

    private async Task ShowPresence()
    {
        try
        {
            using var answer = await Http.GetAsync("/").ConfigureAwait(false);
            IsReachable = true;
        }
        catch (Exception exception) when (IsConnectionFailure(exception) || exception is ObjectDisposedException)
        {
            IsReachable = false;
        }
    }

    private Task<T> Ask<T>(string path, object arguments, string number) => InTurn(async () =>
    {
        T reply;
        try
        {
            reply = await Post<T>(path, arguments, number).ConfigureAwait(false);
        }
        catch (BackendError error) when (error.Code == ServiceErrorCode.NotLoggedIn)
        {
            await OpenSession().ConfigureAwait(false);
            reply = await Post<T>(path, arguments, number).ConfigureAwait(false);
        }

        // What was refused has changed nothing, and the server does not remember it.
        if (number.Length > 0 && !_isSetBack && !(reply is JsonElement json && BackendManager.GetFunctionError(json, out _, out _)))
        {
            LastRequest = number;
        }

        return reply;
    });

    /// <summary>The first of this run, or one in place of a session that the server has forgotten.</summary>
    private async Task<LoginReply> OpenSession()
    {
        LoginReply reply;
        try
        {
            reply = await Post<LoginReply>("/login", _introduce(""), "").ConfigureAwait(false);
        }
        catch (BackendError error) when (error.Code == ServiceErrorCode.PlayedElsewhere)
        {
            reply = await Post<LoginReply>("/login", _introduce(error.Message), "").ConfigureAwait(false);
        }

        (_token, Player) = (reply.EntityToken.Token, (reply.PlayerId, reply.EntityToken.EntityId));
        _isSetBack |= LastRequest.Length > 0 && !reply.Payload.AppliedRequests.Contains(LastRequest);
        return reply;
    }

    private async Task<T> Post<T>(string path, object arguments, string number)
    {
        using var request = NewRequest(HttpMethod.Post, path);
        request.Content = JsonContent.Create(arguments, options: WireFormat.Options);
        if (number.Length > 0)
        {
            request.Headers.Add(WireFormat.RequestNumberHeader, number);
        }

        using var answer = await Http.SendAsync(request).ConfigureAwait(false);
        var text = await answer.Content.ReadAsStringAsync().ConfigureAwait(false);
        if (answer.IsSuccessStatusCode)
        {
            return JsonSerializer.Deserialize<T>(text, WireFormat.Options) ?? throw new JsonException("The answer is empty.");
        }

        var refusal = JsonSerializer.Deserialize<ServiceError>(text, WireFormat.Options)!;
        throw new BackendError(refusal.Code, refusal.Message);
    }

    private HttpRequestMessage NewRequest(HttpMethod method, string path)
    {
        var request = new HttpRequestMessage(method, path);
        if (_token.Length > 0)
        {
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", _token);
        }

        return request;
    }

    /// <summary>The later steps of an upload or an order are asked from other threads.</summary>
    private Task<T> InTurn<T>(Func<Task<T>> send)
    {
        lock (_turns)
        {
            var turn = AfterLast(_last, send);
            _last = turn;
            return turn;
        }
    }

    private async Task<T> AfterLast<T>(Task last, Func<Task<T>> send)
    {
        // Writing and sending a request is no work for the game's thread, even when no other is under way.
        await last.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding);
        return await Insist(send).ConfigureAwait(false);
    }

    private async Task<T> Insist<T>(Func<Task<T>> send)
    {
        for (var tried = 1; ; tried++)
        {
            try
            {
                var reply = await send().ConfigureAwait(false);
                IsReachable = true;
                return reply;
            }
            catch (Exception exception) when (IsConnectionFailure(exception))
            {
                IsReachable = false;

                // Whoever was silent for so long would be silent once more.
                if (tried == MostTries || exception is TaskCanceledException)
                {
                    throw NoAnswer(exception);
                }
            }
        }
    }

    private static bool IsConnectionFailure(Exception exception) =>
        exception is HttpRequestException or TaskCanceledException or JsonException or IOException;

    private static BackendError NoAnswer(Exception exception) => new(ServiceErrorCode.ConnectionError, $"Connection Error: {exception.Message}");
}
