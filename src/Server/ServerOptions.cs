using System.Globalization;
using System.Net;

namespace Bramblemane.Server;

/// <summary>How one server is started.</summary>
public sealed record ServerOptions
{
    public const string Help = """
        Bramblemane server
          --port N         listens on this port; 0 takes a free one
          --listen ADDR    listens beyond this machine, on that address, for friends to meet; your own accounts stay out of it
          --data DIR       keeps the players' accounts in this folder
          --content DIR    reads prices, rewards and dates from this folder
          --linger SECONDS ends so long after its last player; 0 never ends
          --own            serves this user's games alone, and writes to a file beside their accounts instead of the console
          --fields         lists the fields that it reads there, and ends
          --test           lets tests delay, refuse and lose its answers
        """;

    public int Port { get; init; } = 47315;

    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>Games reach it by a socket in its folder, not by a port.</summary>
    public bool IsOwn { get; init; }

    /// <summary>A server that others can reach keeps accounts of its own, apart from those of this user.</summary>
    public string DataFolder
    {
        get => field ?? (IsOwn ? OwnServer.Folder : OwnServer.Folder + "-for-friends");
        init;
    }

    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public TimeSpan Linger { get; init; } = TimeSpan.FromMinutes(1);

    public bool ListsFields { get; init; }

    public bool IsForTesting { get; init; }

    /// <summary>The machine's clock; tests put their own in its place.</summary>
    public Func<DateTime> UtcNow { get; init; } = () => DateTime.UtcNow;

    public static ServerOptions Parse(string[] arguments)
    {
        var options = new ServerOptions();
        for (var index = 0; index < arguments.Length; index++)
        {
            var name = arguments[index];
            string Value() => ++index < arguments.Length ? arguments[index] : throw new FormatException($"{name} needs a value.");
            options = name switch
            {
                "--port" => options with { Port = int.Parse(Value(), CultureInfo.InvariantCulture) },
                "--listen" => options with { Address = IPAddress.Parse(Value()) },
                "--data" => options with { DataFolder = Path.GetFullPath(Value()) },
                "--content" => options with { ContentFolder = Path.GetFullPath(Value()) },
                "--linger" => options with { Linger = TimeSpan.FromSeconds(double.Parse(Value(), CultureInfo.InvariantCulture)) },
                "--own" => options with { IsOwn = true },
                "--fields" => options with { ListsFields = true },
                "--test" => options with { IsForTesting = true },
                _ => throw new FormatException($"{name} is not known."),
            };
        }

        return options;
    }
}
