/*
 * Carries requests to the room service over SignalR and queues the notices that come back.
 * Requests, calls without an answer and the final disposal all pass through InTurn, which chains
 * each onto the task in _lastSent, so one starts only when the former has ended, well or badly.
 * Open stands outside that chain and must have succeeded before the first request.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR.Client;
using Microsoft.Extensions.DependencyInjection;

namespace Bramblemane.Game;

/// <summary>One WebSocket to the rooms. It lives on other threads; what arrives waits in <see cref="Inbox"/> for the game's own.</summary>
public sealed class RoomConnection : IDisposable
{
    private static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(10);

    private readonly HubConnection _hub;

    /// <summary>Everything leaves in the order it was asked for.</summary>
    private Task _lastSent = Task.CompletedTask;

    public RoomConnection(HttpClient server, string playerId, string token, string version)
    {
        var asked = $"?application={NetworkConst.ApplicationId}&username={Uri.EscapeDataString(playerId)}&version={Uri.EscapeDataString(version)}";
        _hub = new HubConnectionBuilder()
            .WithUrl(new Uri(server.BaseAddress!, NetworkConst.HubPath + asked), HttpTransportType.WebSockets, options =>
            {
                options.SkipNegotiation = true;
                // The socket is opened by hand so that the token travels in a header, not in the
                // address, and the connection uses the given HttpClient.
                options.WebSocketFactory = async (context, cancellation) =>
                {
                    var socket = new ClientWebSocket();
                    socket.Options.SetRequestHeader("Authorization", $"Bearer {token}");
                    await socket.ConnectAsync(context.Uri, server, cancellation).ConfigureAwait(false);
                    return socket;
                };
            })
            .WithKeepAliveInterval(TimeSpan.FromSeconds(4))
            .WithServerTimeout(TimeSpan.FromSeconds(15))
            .AddMessagePackProtocol()
            .Build();
        // The time is taken on arrival, not on reading, so a backlog heard all at once is charged
        // to its sender's allowance as spread over the time it came in.
        _hub.On<RoomNotice>(RoomNotice.Method, notice => Inbox.Enqueue((notice, Clock.RealTime)));
    }

    /// <summary>A minimised game hears late, and all at once, what came over many minutes.</summary>
    public ConcurrentQueue<(RoomNotice Notice, double CameAt)> Inbox { get; } = new();

    public bool IsOpen => _hub.State == HubConnectionState.Connected;

    public Task Open() => Task.Run(() => _hub.StartAsync().WaitAsync(LongestAnswer));

    public Task<RoomSeat?> Create() => Ask<RoomSeat?>(nameof(IRoomService.Create));

    public Task<RoomSeat?> Join(string room) => Ask<RoomSeat?>(nameof(IRoomService.Join), room);

    /// <summary>
    /// The brackets make the array one argument; passed bare, a string[] would be taken for the
    /// argument list itself.
    /// </summary>
    public Task<FriendInfo[]> FindFriends(string[] playerIds) => Ask<FriendInfo[]>(nameof(IRoomService.FindFriends), [playerIds]);

    public void Leave() => Tell(nameof(IRoomService.Leave));

    public void SetProperty(int actor, string key, int value) => Tell(nameof(IRoomService.SetProperty), actor, key, value);

    public void Relay(int targetActor, byte[] parcel) => Tell(nameof(IRoomService.Relay), targetActor, parcel);

    /// <summary>
    /// Queued like the rest, so a Leave told just before still goes out first.
    /// </summary>
    public void Dispose() => InTurn(() => _hub.DisposeAsync().AsTask());

    /// <summary>
    /// The cast holds because the lambda picks the generic InTurn, whose task carries the result
    /// though the field's type hides it. An answer later than LongestAnswer ends in a
    /// TimeoutException, and until then whatever was asked after it waits.
    /// </summary>
    private Task<T> Ask<T>(string method, params object[] arguments) =>
        (Task<T>)InTurn(() => _hub.InvokeCoreAsync<T>(method, arguments).WaitAsync(LongestAnswer));

    /// <summary>What cannot be sent is noticed by <see cref="IsOpen"/>.</summary>
    private void Tell(string method, params object[] arguments) => InTurn(() => _hub.SendCoreAsync(method, arguments));

    private void InTurn(Func<Task> send) => _lastSent = _lastSent.ContinueWith(_ => send(), TaskScheduler.Default).Unwrap();

    private Task InTurn<T>(Func<Task<T>> send) => _lastSent = _lastSent.ContinueWith(_ => send(), TaskScheduler.Default).Unwrap();
}
