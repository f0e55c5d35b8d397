/*
 * Measures a game with nine simulated friends in its room, then a separate server process with
 * fifty full rooms. MeasureMeadow runs the game in this process, lets each friend spawn a rider, a
 * horse and a pet, and times steps while their records come in. MeasureServer fills the rooms and
 * lets Stream send and listen twice, the second time for the delays. Both take what a guest sends
 * from RecordsOf.
 */
using System.Diagnostics;
using System.Numerics;
using Bramblemane.Game;
using Bramblemane.Protocol;
using Bramblemane.Server;
using static Bramblemane.Protocol.RoomMessage;

namespace Bramblemane.Bench;

/// <summary>What friends cost: nine of them in the meadow, and fifty full rooms on one server, all over loopback.</summary>
public sealed class RoomBenchmark : Benchmark
{
    private const int Rooms = 50;
    private const int Seconds = 8;

    /// <summary>
    /// Both parts have run before the first figure is handed out. The meadow comes first, so its
    /// game is disposed before the server process starts.
    /// </summary>
    public override IEnumerable<Figure> Measure() => [MeasureMeadow(), .. MeasureServer()];

    private static Figure MeasureMeadow()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea();
        var (rooms, level) = (Core.Get<MultiplayerManager>()!, GameLevel.Instance!);
        rooms.CreateRoom(_ => { });
        run.StepUntil(() => rooms.InRoom);
        var friends = Enumerable.Range(1, NetworkConst.MaxPlayers - 1).Select(number => new RoomGuest(run.Server.Url, $"Friend {number}")).ToList();
        var worn = Core.Get<UserManager>()!.LocalUser.Customization.Matrix.Values.Select(item => item?.Id).ToArray();
        foreach (var friend in friends)
        {
            // Join must come first, because its answer holds the actor number. That number spreads
            // the riders in a row, 2 apart: actor 3 stands 6 along X and 20 along Z from the
            // player.
            var place = level.Player!.Transform.Position + new Vector3(friend.Join(rooms.Room!.Name)!.Actor * 2, 0, 20);
            var rider = new Spawn { ViewId = friend.View(1), SpawnType = NetworkConst.SpawnTypePlayer, SceneId = level.SceneInformation!.Id, Position = place };
            // The spawns come before the calls, since both calls name the rider's view and the
            // last one also the horse's.
            friend.Say(
                rider,
                rider with { ViewId = friend.View(2), SpawnType = NetworkConst.SpawnTypeHorse, Breed = Assets.Get<HorseBreed>("Lull Cob").Id, DNA1 = "", DNA2 = "" },
                rider with { ViewId = friend.View(3), SpawnType = NetworkConst.SpawnTypeCompanion, Breed = Assets.Get<CompanionBreed>("Hedgepig").Id },
                new RemoteCall { ViewId = rider.ViewId, Method = nameof(PlayerNetworkHusk.OnSyncCustomizations), Texts = worn },
                new RemoteCall { ViewId = rider.ViewId, Method = nameof(PlayerNetworkHusk.OnChangedHorseEvent), Numbers = [1, friend.View(2)] });
            friend.AwaitServer();
        }

        // Each friend brings three husks, so nine friends make 27. Timing before that would
        // measure a meadow that is only partly filled.
        run.StepUntil(() => SceneLoader.FindAll<NetworkHusk>().Count() == 3 * friends.Count);
        const int StepsPerRecord = Clock.StepsPerSecond / NetworkConst.SerializationRate;
        var times = Enumerable.Range(0, 200).Select(tick =>
        {
            friends.ForEach(friend => friend.Say(RecordsOf(friend, tick)));
            // Gives the records time to travel through the server, and stays outside the timing.
            Thread.Sleep(10);
            var start = Stopwatch.GetTimestamp();
            run.Step(StepsPerRecord);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds / StepsPerRecord;
        }).Order().ToArray();
        friends.ForEach(friend => friend.Dispose());
        // The median, at index 100 of the 200 sorted times, keeps a few slow steps from deciding
        // the figure.
        return new Figure("a step with ten riders, their horses and pets", 3, times[times.Length / 2]);
    }

    private static IEnumerable<Figure> MeasureServer()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-rooms-").FullName;
        // Port 0 lets the system pick a free port. The address is then read from the server's
        // first line of output, which is why that output is redirected.
        var start = new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--port", "0", "--data", folder]) { RedirectStandardOutput = true };
        using var server = Process.Start(start)!;
        try
        {
            var url = server.StandardOutput.ReadLine()!;
            var guests = Enumerable.Range(0, Rooms * NetworkConst.MaxPlayers).Select(number => new RoomGuest(url, $"Guest {number}")).ToArray();
            foreach (var room in guests.Chunk(NetworkConst.MaxPlayers))
            {
                var name = room[0].Create()!.Room;
                Array.ForEach(room[1..], guest => guest.Join(name));
            }

            // The delays of this first round are dropped, so that work done only once, such as
            // compiling methods on first use, weighs less on the second.
            Stream(guests);
            var delays = Stream(guests);
            // Each rider's record should reach the nine others in the room: 500 guests x 9 x 8
            // seconds, times the records per second. The figure skips 99 of 100 of this number,
            // not of what arrived, so lost records count as late. If too few arrive, the result is
            // infinity and the limit is broken.
            var expected = guests.Length * (NetworkConst.MaxPlayers - 1) * Seconds * NetworkConst.SerializationRate;
            // Drops the cached values of the process, so that the peak is current. It has to be
            // read before the server is killed.
            server.Refresh();
            Array.ForEach(guests, guest => guest.Dispose());
            return
            [
                new Figure("50 rooms of ten: 99 of 100 records are through in", 50, delays.Order().Skip(expected * 99 / 100).FirstOrDefault(double.PositiveInfinity)),
                new Figure("  the server's memory", 300, server.PeakWorkingSet64 / 1e6, "MB"),
            ];
        }
        finally
        {
            server.Kill();
            // The folder is the server's data folder, so it is deleted only after the process has
            // ended.
            server.WaitForExit();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Every guest sends at the stream's rate; a record carries the millisecond it left in place of a heading.</summary>
    private static List<double> Stream(RoomGuest[] guests)
    {
        var (clock, delays, sent) = (Stopwatch.StartNew(), new List<double>(), 0);
        var all = guests.Length * Seconds * NetworkConst.SerializationRate;
        // The extra half second lets the last records arrive.
        while (clock.Elapsed.TotalSeconds < Seconds + 0.5)
        {
            // Sends as many as are due by now, guest after guest: after 4 of 8 seconds that is
            // half of all. A slow turn of the loop is made up in the next one.
            for (; sent < Math.Min(all, clock.Elapsed.TotalSeconds / Seconds * all); sent++)
            {
                var guest = guests[sent % guests.Length];
                guest.Say(RecordsOf(guest, 0)[0] with { Heading = (float)clock.Elapsed.TotalMilliseconds }, RecordsOf(guest, 0)[1], RecordsOf(guest, 0)[2]);
            }

            // The other two records of a guest hold a heading of 0, not a time, and would give
            // false delays.
            var heard = guests.SelectMany(guest => guest.Hear()).OfType<StreamRecord>().Where(record => record.ViewId % NetworkConst.ViewsPerActor == 1);
            delays.AddRange(heard.Select(record => clock.Elapsed.TotalMilliseconds - record.Heading));
            Thread.Sleep(1);
        }

        return delays;
    }

    /// <summary>Rider, horse and pet, going round in a circle.</summary>
    private static StreamRecord[] RecordsOf(RoomGuest guest, int tick) =>
        [.. Enumerable.Range(1, 3).Select(unit => new StreamRecord { ViewId = guest.View(unit), Tag = StreamRecord.Tags.NewHeading, Heading = tick * 0.1f })];
}
