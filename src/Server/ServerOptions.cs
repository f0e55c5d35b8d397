/*
 * Holds the settings of one server and reads them from the command line. Parse begins with the
 * defaults of a server for friends and makes a changed copy for each argument, so a later argument
 * wins over an earlier one of the same name. An unknown name or a missing value throws a
 * FormatException, which the program answers with the message and the help text.
 */
using System.Globalization;
using System.Net;

namespace Bramblemane.Server;

/// <summary>How one server is started.</summary>
public sealed record ServerOptions
{
    public const string Help = """
        Bramblemane server, where friends meet
          --port N         listens on this port; 0 takes a free one
          --listen ADDR    listens beyond this machine, on that address
          --data DIR       keeps what it knows of its players in this folder
          --linger SECONDS ends so long after its last player; 0 never ends
          --own            keeps this user's accounts instead, for games of this user alone; writes to a file beside them, not to the console
          --build NAME     ends when a game of another build logs in and no other game is there
          --content DIR    reads prices, rewards and dates of those accounts from this folder
          --fields         lists the fields that it reads there, and ends
          --test           lets tests delay, refuse and lose its answers
        """;

    public int Port { get; init; } = FriendsServer.Port;

    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>Games reach it by a socket in its folder, not by a port.</summary>
    public bool IsOwn { get; init; }

    /// <summary>The build of the game that started it.</summary>
    public string Build { get; init; } = "";

    /// <summary>Strangers may come to it, so it offers login, name, friends and rooms, and no one's belongings.</summary>
    public bool IsForFriends { get; init; }

    /// <summary>
    /// The default is chosen when the folder is read, not when the options are made, so IsOwn
    /// counts wherever "--own" stands among the arguments. The two kinds of server get different
    /// folders, and as a server claims its folder for itself, one of each can run side by side.
    /// </summary>
    public string DataFolder
    {
        get => field ?? (IsOwn ? OwnServer.Folder : OwnServer.Folder + "-for-friends");
        init;
    }

    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>
    /// Presence takes zero or less as never ending.
    /// </summary>
    public TimeSpan Linger { get; init; } = TimeSpan.FromMinutes(1);

    /// <summary>
    /// The program checks this before it claims the data folder, so the list can be had while
    /// another server runs.
    /// </summary>
    public bool ListsFields { get; init; }

    public bool IsForTesting { get; init; }

    /// <summary>The machine's clock; tests put their own in its place.</summary>
    public Func<DateTime> UtcNow { get; init; } = () => DateTime.UtcNow;

    public static ServerOptions Parse(string[] arguments)
    {
        // Only options that come from a command line start out this way; those made in code have
        // IsForFriends false unless they set it. "--own" turns it off again.
        var options = new ServerOptions { IsForFriends = true };
        for (var index = 0; index < arguments.Length; index++)
        {
            var name = arguments[index];
            // Moves the loop's own index on, so that a value is not read as the next name: with
            // "--port 0 --own" the loop sees index 0, the value is taken from 1, and the loop goes
            // on at 2. Whatever follows is taken as the value, even if it begins with dashes.
            string Value() => ++index < arguments.Length ? arguments[index] : throw new FormatException($"{name} needs a value.");
            // Only the arm that matches runs, so Value takes an argument just for the names that
            // need one. Relative folders are resolved here against the current directory, and
            // numbers are read the same way in all locales: "--linger 1.5" is one and a half
            // seconds.
            options = name switch
            {
                "--port" => options with { Port = int.Parse(Value(), CultureInfo.InvariantCulture) },
                "--listen" => options with { Address = IPAddress.Parse(Value()) },
                "--data" => options with { DataFolder = Path.GetFullPath(Value()) },
                "--content" => options with { ContentFolder = Path.GetFullPath(Value()) },
                "--linger" => options with { Linger = TimeSpan.FromSeconds(double.Parse(Value(), CultureInfo.InvariantCulture)) },
                "--own" => options with { IsOwn = true, IsForFriends = false },
                "--build" => options with { Build = Value() },
                "--fields" => options with { ListsFields = true },
                "--test" => options with { IsForTesting = true },
                _ => throw new FormatException($"{name} is not known."),
            };
        }

        return options;
    }
}
