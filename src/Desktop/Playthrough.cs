using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Bramblemane.Engine;
using Bramblemane.Game;
using Input = Bramblemane.Engine.Input;

namespace Bramblemane.Desktop;

/// <summary>
/// Plays the program by mouse from a written list of what to do, and says how long everything took. One command a line:
/// "tap HUD_MENU" (a text key, or a widget's name), "go Maud", "talk Maud", "answer SIGN_GO", "drag 400,300 400,360",
/// "area Wornstone" (waits until the player sees it), "wait 2", "picture menu".
/// The story is followed with "lines" (taps through them), "read" (also closes windows), "learn Maud" (walks there until a lesson
/// comes up), "gather 3 Windfall apple", and "near", "befriend" and "adopt", each with the breed of a wild horse.
/// Two games that share the folder wait for each other with "note ready" and "await ready"; "note mine code" writes down
/// what the label "code" says, and "type mine" types it.
/// Whoever builds a place sees it from all sides with "look 12,1.7,-8 4,90" in a scene whose camera nobody else moves.
/// </summary>
internal sealed class Playthrough : Component
{
    public const int ExitCodeOfFailure = 4;

    private const float MostSeconds = 120;

    private string[] _commands = [];
    private string _pictureFolder = "";
    private string _command = "";
    private string _awaited = "";
    private double _begunAt;

    /// <summary>The run quits when all is done, or when something takes longer than a player would wait.</summary>
    public static void Begin(string file, string pictureFolder)
    {
        Input.IsScripted = true;
        var playthrough = new Playthrough
        {
            _commands = [.. File.ReadLines(file).Where(line => line.Length > 0 && !line.StartsWith('#'))],
            _pictureFolder = pictureFolder,
        };
        var played = SceneObject.Create("Playthrough");
        played.KeepForWholeRun();
        played.Add(playthrough);

        // What is drawn now is shown a moment later, so its time is taken as the next step begins.
        Display.AddDrawer(int.MaxValue, _ =>
        {
            if (Display.FrameCount == 0)
            {
                GameThread.When(Task.FromResult(true), _ => playthrough.Tell("the first picture"));
            }
        });
    }

    protected override void OnStart() => StartRoutine(CoPlay());

    protected override void OnStep()
    {
        if (Clock.RealTime - _begunAt > MostSeconds)
        {
            Console.Error.WriteLine($"Still not done after {MostSeconds} s: {_command}, waiting for {_awaited}");
            SavePicture($"stuck at {_command}");
            GameHost.Quit(ExitCodeOfFailure);
        }
    }

    private IEnumerator<Wait?> CoPlay()
    {
        foreach (var command in _commands)
        {
            _command = command;
            foreach (var awaited in Read(command))
            {
                _awaited = awaited;
                yield return null;
            }

            Tell(command);
        }

        GameHost.Quit();
    }

    private IEnumerable<string> Read(string command) => command.Split(' ', 2) switch
    {
        ["tap", var text] => TapAtRest(Enum.TryParse<LocalizationEnum>(text, out var key) ? new LocalizationKey(key).Text : text),
        ["answer", var key] => Verbs.Answer(Enum.Parse<LocalizationEnum>(key)),
        ["go", var name] => Verbs.GoTo(name),
        ["approach", var name] => Verbs.GoTo(name, near: 9),
        ["talk", var name] => Verbs.TalkTo(name),
        ["drag", var places] => Verbs.Drag(ReadPlace(places.Split(' ')[0]), ReadPlace(places.Split(' ')[1])),
        ["area", var area] => Verbs.WaitForArea(area).Concat(Verbs.Wait(2)),
        ["wait", var seconds] => Verbs.Wait((int)(float.Parse(seconds, CultureInfo.InvariantCulture) * Clock.StepsPerSecond)),
        ["look", var view] => Verbs.Until(() => SceneLoader.FindAll<Camera>().Any(), "a camera").Then(() => LookFrom(view.Split(',', ' '))),
        ["escape"] => Verbs.Escape(),
        ["lines"] => StoryVerbs.ReadLines(),
        ["read"] => StoryVerbs.ReadThrough(),
        ["learn", var goal] => StoryVerbs.GoUntilTaught(goal),
        ["gather", var what] => StoryVerbs.Gather(Assets.Get<AssetDBEntryAsset>(what[2..]), int.Parse(what[..1], CultureInfo.InvariantCulture)),
        ["near", var breed] => BefriendingVerbs.Approach(FindWild(breed)),
        ["befriend", var breed] => BefriendingVerbs.Befriend(FindWild(breed), Assets.Get<AssetDBEntryAsset>("Windfall apple")),
        ["adopt", var breed] => StoryVerbs.Adopt(FindWild(breed)),
        ["mount"] => Verbs.Mount(),
        ["see", var name] => Verbs.Until(() => Verbs.Find(name) is not null, name),
        ["note", var note] => LeaveNote(note.Split(' ')[0], note.Split(' ').ElementAtOrDefault(1)),
        ["await", var note] => AwaitNote(note),
        ["type", var note] => AwaitNote(note).Then(() => Verbs.Type(File.ReadAllText(PathOfNote(note)))),
        ["picture", var name] => SavePicture(name),
        _ => throw new FormatException($"Nobody knows how to {command}."),
    };

    private static Horse FindWild(string breed) => SceneLoader.FindAll<Horse>().First(horse => horse.IsWild && horse.Wild.Breed.Name == breed);

    /// <summary>A button that has only just come may still be sliding in.</summary>
    private static IEnumerable<string> TapAtRest(string text) =>
        Verbs.Until(() => Widget.FindPlace(text) is not null, $"a button that says \"{text}\"").Concat(Verbs.Wait(20)).Concat(Verbs.Tap(text));

    private string PathOfNote(string note) => Path.Combine(_pictureFolder, note + ".note");

    private IEnumerable<string> AwaitNote(string note) => Verbs.Until(() => File.Exists(PathOfNote(note)), $"the note {note}");

    private IEnumerable<string> LeaveNote(string note, string? label) =>
        Verbs.Until(() => label is null || Verbs.ReadLabel(label).Length > 0, $"the label {label}").Then(() =>
        {
            Directory.CreateDirectory(_pictureFolder);
            SafeFile.WriteAllText(PathOfNote(note), label is null ? "" : Verbs.ReadLabel(label));
            return [];
        });

    private IEnumerable<string> SavePicture(string name)
    {
        if (Display.HasWindow)
        {
            Display.SaveScreenshot(Path.Combine(_pictureFolder, name + ".png"));
        }

        return [];
    }

    /// <summary>Sets the camera up somewhere: x, metres above the ground, z, degrees down and clockwise from north.</summary>
    private static IEnumerable<string> LookFrom(string[] view)
    {
        var numbers = Array.ConvertAll(view, number => float.Parse(number, CultureInfo.InvariantCulture));
        var (x, above, z) = (numbers[0], numbers[1], numbers[2]);
        SceneLoader.FindAll<Camera>().First().Transform.SetPose(
            new Vector3(x, (Terrain.Current?.HeightAt(x, z) ?? 0) + above, z),
            Turn.FromDegrees(new Vector3(numbers[3], numbers[4], 0)));
        return Verbs.Wait(18);
    }

    private static Vector2 ReadPlace(string text) => new(
        float.Parse(text.Split(',')[0], CultureInfo.InvariantCulture),
        float.Parse(text.Split(',')[1], CultureInfo.InvariantCulture));

    private void Tell(string what)
    {
        var sinceStart = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{sinceStart,6:F2} s  {Clock.RealTime - _begunAt,5:F2} s  {what}"));
        _begunAt = Clock.RealTime;
    }
}
