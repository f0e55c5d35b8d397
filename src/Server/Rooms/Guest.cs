using System.Threading.Channels;
using Microsoft.AspNetCore.SignalR;

namespace Bramblemane.Server;

/// <summary>One connected game. Its notices wait in a queue of its own, so that a slow reader holds up nobody else.</summary>
internal sealed class Guest
{
    private const int MostWaitingNotices = 2000;

    private readonly Channel<RoomNotice> _outbox = Channel.CreateBounded<RoomNotice>(new BoundedChannelOptions(MostWaitingNotices) { SingleReader = true });
    private readonly HubCallerContext _connection;

    public Guest(RoomPass pass, HubCallerContext connection, IClientProxy client)
    {
        Pass = pass;
        _connection = connection;
        _ = Deliver(client, connection.ConnectionAborted);
    }

    public RoomPass Pass { get; }

    /// <summary>A game sends at most one parcel a step.</summary>
    public Allowance Allowance { get; } = new(perSecond: 120, most: 1200);

    public Room? Room { get; set; }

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
