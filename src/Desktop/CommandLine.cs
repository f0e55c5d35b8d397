/*
 * Folds the program's arguments, left to right, into one immutable record that starts from its
 * defaults. Parse matches each option by its exact name and replaces the record with a changed
 * copy, so a later option overrides what an earlier one gave the same property. ReadServer and
 * ReadSize turn raw values into the form that the run's options hold. Unknown names, missing
 * values and unreadable ones end in a FormatException.
 */
using System.Globalization;
using Bramblemane.Engine;
using Bramblemane.Game;
using Bramblemane.Protocol;

namespace Bramblemane.Desktop;

/// <summary>What a start of the program was asked for.</summary>
internal sealed record CommandLine
{
    /// <summary>
    /// Parse does not read this text, so an option that is added or renamed has to change both here
    /// and in its switch.
    /// </summary>
    public const string Help = """
        Bramblemane
          --profile DIR       plays the profile in this folder
          --server ADDRESS    meets friends on this server; what you own stays on your own
          --scene NAME        opens one scene instead of the game's start
          --link URL          tells the story by which link the game was opened
          --window 1334x750   opens a window of this size
          --debug             lets F1 open the testers' menu, and F2 its short form
          --headless          runs without a window
          --steps N           quits after N steps (60 are a second)
          --screenshot FILE   saves the last picture
          --play FILE DIR     plays by mouse what the file says, saves its pictures in the folder, and quits
          --map AREA FILE     draws an area from above, with its names and where one can walk, and quits
          --player NAME       makes the profile that of a player from content/players, and quits
          --sounds DIR        writes every sound there as a WAV file, and quits
          --seed N            plays with the luck of an earlier run, whose log names its seed
          --guids DIR         gives every "guid: new" in the content folder an id, and quits
          --reference         prints every kind of entry, component and node with its fields and ports, and quits
          --check             lists the mistakes in the content, and kinds of node that no graph uses, and quits
        """;

    public RunOptions Options { get; init; } = new();

    /// <summary>
    /// Handed to the host's Run as the number of steps; the default is so large that the run has in
    /// effect no limit.
    /// </summary>
    public long Steps { get; init; } = long.MaxValue;

    /// <summary>
    /// Empty when no picture is wanted. After --play it holds the folder for the pictures, since
    /// that option puts its second value here.
    /// </summary>
    public string ScreenshotFile { get; init; } = "";

    public string MapArea { get; init; } = "";

    public string MapFile { get; init; } = "";

    public string PlayFile { get; init; } = "";

    /// <summary>The saved player that the profile is to be filled with.</summary>
    public string Player { get; init; } = "";

    public string SoundFolder { get; init; } = "";

    public bool PrintsReference { get; init; }

    public string GuidFolder { get; init; } = "";

    public static CommandLine Parse(string[] arguments)
    {
        var line = new CommandLine();
        for (var index = 0; index < arguments.Length; index++)
        {
            var name = arguments[index];
            // Moves the loop's own index on, so that the value is not taken for the next option:
            // with --steps 600, index goes from 0 to 1 here and the loop ends at 2. If the option
            // stands last, index reaches the length and the error names the option.
            string Value() => ++index < arguments.Length ? arguments[index] : throw new FormatException($"{name} needs a value.");
            // Only the matching arm runs, so Value is called just for options that take one, and
            // twice, in written order, for --play and --map. Options is copied from the record so
            // far, which keeps what earlier arguments set: --scene after --map replaces the scene
            // but leaves the run headless.
            line = name switch
            {
                "--profile" => line with { Options = line.Options with { ProfileFolder = Path.GetFullPath(Value()) } },
                "--server" => line with { Options = line.Options with { FriendsUrl = ReadServer(Value()) } },
                "--scene" => line with { Options = line.Options with { SceneName = Value() } },
                "--debug" => line with { Options = line.Options with { IsDebug = true } },
                "--link" => line with { Options = line.Options with { Link = Value() } },
                "--window" => line with { Options = line.Options with { WindowSize = ReadSize(Value()) } },
                "--headless" => line with { Options = line.Options with { IsHeadless = true } },
                "--steps" => line with { Steps = long.TryParse(Value(), out var steps) ? steps : throw new FormatException("--steps needs a number.") },
                "--screenshot" => line with { ScreenshotFile = Value() },
                "--play" => line with { PlayFile = Value(), ScreenshotFile = Value() },
                "--map" => line with { Options = line.Options with { IsHeadless = true, SceneName = BramblemaneGame.ManagersScene }, MapArea = Value(), MapFile = Value() },
                "--player" => line with { Options = line.Options with { IsHeadless = true, SceneName = BramblemaneGame.ManagersScene }, Player = Value() },
                "--sounds" => line with { Options = line.Options with { IsHeadless = true }, SoundFolder = Path.GetFullPath(Value()) },
                "--seed" => line with { Options = line.Options with { Seed = int.TryParse(Value(), CultureInfo.InvariantCulture, out var seed) ? seed : throw new FormatException("--seed needs a number.") } },
                "--guids" => line with { GuidFolder = Value() },
                "--reference" => line with { Options = line.Options with { IsHeadless = true }, PrintsReference = true },
                "--check" => line with { Options = line.Options with { IsHeadless = true, SceneName = BramblemaneGame.ManagersScene, ChecksContent = true } },
                _ => throw new FormatException($"{name} is not known."),
            };
        }

        return line;
    }

    private static string ReadServer(string address) =>
        FriendsServer.Locate(address)?.AbsoluteUri ?? throw new FormatException("--server needs an address such as 192.168.1.5.");

    /// <summary>
    /// Takes exactly two whole numbers around a lower-case x: 1334x750 gives (1334, 750), while
    /// 1334 splits into one part and 1x2x3 into three, and both throw.
    /// </summary>
    private static (int Width, int Height) ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out var across) && int.TryParse(height, out var up)
            ? (across, up)
            : throw new FormatException("--window needs a size such as 1334x750.");
}
