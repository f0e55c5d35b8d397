/*
 * Logs in over HTTP, fetches a realtime token and opens a room connection, all within the
 * constructor, so that a guest is ready once it exists. Calls wait for their answers on the
 * calling thread. Create or Join must give a seat before View is used; Say and Hear then exchange
 * messages through the connection.
 */
using System.Net.Http.Json;
using Bramblemane.Game;
using Bramblemane.Protocol;

namespace Bramblemane.Harness;

/// <summary>Another player on a run's server: no game, only what a game would say.</summary>
public sealed class RoomGuest : IDisposable
{
    private readonly HttpClient _http;

    public RoomGuest(string server, string name)
    {
        _http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server) };
        // Padding makes "Ada" into 32 characters, and the same name always gives the same login.
        // The token must be in the headers before the first Ask.
        var login = Post<LoginReply>("/login", new Request.Login(name.PadRight(32, '.')));
        _http.DefaultRequestHeaders.Authorization = new("Bearer", login.EntityToken.Token);
        PlayerId = login.PlayerId;
        Token = Ask<TokenReply>(new Request.GetRealtimeToken(NetworkConst.ApplicationId)).Token;
        Connection = new RoomConnection(_http, PlayerId, Token, Core.Version);
        Connection.Open().Wait();
    }

    public string PlayerId { get; }

    public string Token { get; }

    public RoomConnection Connection { get; }

    public RoomSeat? Seat { get; private set; }

    public string Code => Ask<Dictionary<string, string>>(new Request.CreateOrGetFriendPlayerId())["friendPlayerId"];

    public T Ask<T>(Request request) => Post<T>($"/call/{request.GetType().Name}", request);

    public RoomSeat? Create() => Seat = Connection.Create().Result;

    public RoomSeat? Join(string room) => Seat = Connection.Join(room).Result;

    /// <summary>The guest's own view of that number.</summary>
    public int View(int number) => (Seat!.Actor * NetworkConst.ViewsPerActor) + (number % NetworkConst.ViewsPerActor);

    public void Say(params RoomMessage[] messages) => Connection.Relay(0, RoomMessage.Pack(messages));

    /// <summary>Returns when the server has dealt with all that was said before.</summary>
    public void AwaitServer() => Connection.FindFriends([]).Wait();

    /// <summary>What the others have said since the last call.</summary>
    public IEnumerable<RoomMessage> Hear()
    {
        // Takes only what has already arrived and does not wait. Nothing leaves the inbox until
        // the result is enumerated.
        while (Connection.Inbox.TryDequeue(out var heard))
        {
            foreach (var message in heard.Notice.Parcel is { } parcel ? RoomMessage.Unpack(parcel) : [])
            {
                yield return message;
            }
        }
    }

    public void Dispose()
    {
        // The connection was given the HTTP client, so it goes first.
        Connection.Dispose();
        _http.Dispose();
    }

    /// <summary>
    /// A refusal throws here instead of returning a reply.
    /// </summary>
    private T Post<T>(string path, object request) =>
        _http.PostAsJsonAsync(path, request, WireFormat.Options).Result.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<T>().Result!;
}
