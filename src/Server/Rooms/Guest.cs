using System.Threading.Channels;
using Microsoft.AspNetCore.SignalR;

namespace Bramblemane.Server;

/// <summary>One connected game. Its notices wait in a queue of its own, so that a slow reader holds up nobody else.</summary>
internal sealed class Guest
{
    /// <summary>A game sends at most one parcel a step.</summary>
    private const int ParcelsPerSecond = 120;
    private const int MostParcelsAtOnce = 1200;

    /// <summary>All that a full room may say at once, so that only a game that no longer reads is too slow.</summary>
    private const int MostWaitingNotices = MostParcelsAtOnce * NetworkConst.MaxPlayers;

    private readonly Channel<RoomNotice> _outbox = Channel.CreateBounded<RoomNotice>(new BoundedChannelOptions(MostWaitingNotices) { SingleReader = true });
    private readonly HubCallerContext _connection;

    public Guest(RoomPass pass, Allowance allowance, HubCallerContext connection, IClientProxy client)
    {
        Pass = pass;
        Allowance = allowance;
        _connection = connection;
        _ = Deliver(client, connection.ConnectionAborted);
    }

    public RoomPass Pass { get; }

    public Allowance Allowance { get; }

    public Room? Room { get; set; }

    public static Allowance NewAllowance() => new(ParcelsPerSecond, MostParcelsAtOnce);

    public void Rename(string nickName) => Room?.Rename(this, nickName);

    public void Tell(RoomNotice notice)
    {
        if (!_outbox.Writer.TryWrite(notice))
        {
            SendAway();
        }
    }

    public void SendAway() => _connection.Abort();

    private async Task Deliver(IClientProxy client, CancellationToken ended)
    {
        try
        {
            await foreach (var notice in _outbox.Reader.ReadAllAsync(ended))
            {
                await client.SendAsync(RoomNotice.Method, notice, ended);
            }
        }
        catch (OperationCanceledException)
        {
        }
    }
}
