namespace Bramblemane.Server;

/// <summary>Who is behind a connection to the rooms, as its token has proved.</summary>
internal sealed record RoomPass(long Account, string PlayerId, string Version)
{
    /// <summary>Null unless the token is the one that was last given to that player for that application.</summary>
    public static RoomPass? Check(GameServices services, string token, IQueryCollection asked) => services.Database.Write(() =>
        services.Accounts.FindByRoomToken(token, asked["application"].ToString()) is { } account && account.PlayerId == asked["username"]
            ? new RoomPass(account.Id, account.PlayerId, asked["version"].ToString())
            : null);
}
