using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Bramblemane.Protocol;

/// <summary>
/// How games reach the server that keeps their own user's accounts: by a socket beside those, where nobody else may look.
/// </summary>
public static class OwnServer
{
    /// <summary>The exit code of a server that would fail again, as on a full disk.</summary>
    public const int CannotServe = 3;

    /// <summary>In bytes; systems refuse a socket whose path is a little longer.</summary>
    private const int LongestFolder = 90;

    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan Between = TimeSpan.FromMilliseconds(20);

    public static string Folder { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "Bramblemane", "server");

    /// <summary>A socket that <paramref name="attach"/> has bound or connected to the one place in that folder.</summary>
    public static Socket Open(string folder, Action<Socket, EndPoint> attach)
    {
        var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        DirectoryInfo? detour = null;
        try
        {
            if (Encoding.UTF8.GetByteCount(folder) > LongestFolder)
            {
                // Only this user can write to the new folder, so its link leads to no one else's server.
                detour = Directory.CreateTempSubdirectory("bramblemane-");
                folder = Directory.CreateSymbolicLink(Path.Combine(detour.FullName, "server"), folder).FullName;
            }

            attach(socket, new UnixDomainSocketEndPoint(Path.Combine(folder, "socket")));
            return socket;
        }
        catch (SocketException)
        {
            socket.Dispose();
            throw;
        }
        finally
        {
            detour?.Delete(recursive: true);
        }
    }

    /// <summary>Requests wait for a server that is not there yet; meanwhile <paramref name="start"/> is called again and again.</summary>
    /// <param name="build">The game's, for the server that would otherwise go on with another's prices.</param>
    public static HttpClient Reach(string folder, string build, Action start)
    {
        var way = new SocketsHttpHandler { ConnectCallback = (_, cancellation) => Connect(cancellation), ConnectTimeout = LongestStart, UseProxy = false };
        return new HttpClient(way) { BaseAddress = new Uri("http://localhost"), DefaultRequestHeaders = { { WireFormat.BuildHeader, build } } };

        async ValueTask<Stream> Connect(CancellationToken cancellation)
        {
            while (true)
            {
                try
                {
                    return new NetworkStream(Open(folder, (socket, place) => socket.Connect(place)), ownsSocket: true);
                }
                catch (SocketException)
                {
                    start();
                    await Task.Delay(Between, cancellation).ConfigureAwait(false);
                }
            }
        }
    }
}
