using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>
/// Friends and the way into their rooms. They may live on a server that the player only visits: it learns the player's name and
/// nothing that the player owns.
/// </summary>
public sealed partial class BackendManager
{
    public const string FriendTagComplete = "Complete";
    public const string FriendTagRequester = "Requester";

    /// <summary>A server for friends is often switched off, and the player watches a spinner until that is clear.</summary>
    private static readonly TimeSpan LongestFriendsAnswer = TimeSpan.FromSeconds(5);

    public delegate void OnGetInviteCodeHandler(bool success, string? code);

    public delegate void OnGetFriendsHandler(bool success, IReadOnlyList<FriendEntry>? friends);

    public delegate void OnGetRealtimeToken(bool success, string? token);

    /// <summary>The way to the rooms.</summary>
    public HttpClient FriendsServer => FriendsConnection.Http;

    /// <summary>The player's id on the server where friends meet; the player's own server has another one.</summary>
    public string FriendsId => FriendsConnection.Player.PlayerId;

    private ServerConnection FriendsConnection => GameHost.CurrentOptions.FriendsUrl is { Length: > 0 } url
        ? _friendsConnection ??= new ServerConnection(
            url, _ => new Request.Login(DeviceKey.GetForVisitsTo(new Uri(url)), _userManager.LocalUser.Profile.StoredName), LongestFriendsAnswer)
        : Connection;

    public void GetInviteCode(OnGetInviteCodeHandler onComplete)
    {
        TestConnection("Not connected");
        Ask(FriendsConnection.Call<Dictionary<string, JsonElement>>(new Request.CreateOrGetFriendPlayerId()), FunctionTimeGetInviteCode,
            reply => onComplete(true, reply.GetValueOrDefault("friendPlayerId") is { ValueKind: JsonValueKind.String } code ? code.GetString() : null),
            _ => onComplete(false, null));
    }

    public void GetFriends(OnGetFriendsHandler onComplete)
    {
        TestConnection("Not connected");
        Ask(FriendsConnection.Call<FriendEntry[]>(new Request.GetFriends()), FunctionTimeGetFriends,
            friends => onComplete(true, friends),
            _ => onComplete(false, null));
    }

    public void AddFriend(string friendId, OnCompleteHandler onComplete)
    {
        TestConnection("Not connected");
        Ask(FriendsConnection.CallOnceForPlayer<JsonElement>(new Request.AddFriend(friendId)), FunctionTimeAddFriend,
            reply => onComplete(!GetFunctionError(reply, out _, out _)),
            _ => onComplete(false));
    }

    /// <summary>The token that admits the player to rooms; it holds until the next one is asked for.</summary>
    public void GetRealtimeToken(string applicationId, OnGetRealtimeToken onComplete)
    {
        TestConnection("Not connected");
        Ask(FriendsConnection.Call<TokenReply>(new Request.GetRealtimeToken(applicationId)), "",
            reply => onComplete(true, reply.Token),
            _ => onComplete(false, null));
    }
}
