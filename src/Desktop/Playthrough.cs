using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Bramblemane.Engine;
using Bramblemane.Game;
using Input = Bramblemane.Engine.Input;

namespace Bramblemane.Desktop;

/// <summary>
/// Plays the program by mouse from a written list of what to do, and says how long everything took. One command a line:
/// "tap Ride out", "drag 400,300 400,360", "area springfields" (waits until the player sees it), "wait 2", "picture menu".
/// Whoever builds a place sees it from all sides with "look 12,1.7,-8 4,90" in a scene whose camera nobody else moves.
/// </summary>
internal sealed class Playthrough : Component
{
    public const int ExitCodeOfFailure = 4;

    private const float MostSeconds = 60;

    private string[] _commands = [];
    private string _pictureFolder = "";
    private string _command = "";
    private double _begunAt;

    /// <summary>The run quits when all is done, or when something takes longer than a player would wait.</summary>
    public static void Begin(string file, string pictureFolder)
    {
        Input.IsScripted = true;
        var played = SceneObject.Create("Playthrough");
        played.KeepForWholeRun();
        played.Add(new Playthrough
        {
            _commands = [.. File.ReadLines(file).Where(line => line.Length > 0 && !line.StartsWith('#'))],
            _pictureFolder = pictureFolder,
        });
    }

    protected override void OnStart() => StartRoutine(CoPlay());

    protected override void OnStep()
    {
        if (Clock.RealTime - _begunAt > MostSeconds)
        {
            Console.Error.WriteLine($"Still not done after {MostSeconds} s: {_command}");
            GameHost.Quit(ExitCodeOfFailure);
        }
    }

    private IEnumerator<Wait?> CoPlay()
    {
        Tell("the first picture");
        foreach (var command in _commands)
        {
            _command = command;
            yield return StartRoutine(CoDo(command));
            Tell(command);
        }

        GameHost.Quit();
    }

    private IEnumerator<Wait?> CoDo(string command)
    {
        var (name, value) = command.Split(' ', 2) is [var first, var rest] ? (first, rest) : (command, "");
        switch (name)
        {
            case "tap":
                yield return Wait.Until(() => Widget.FindPlace(value) is not null);
                var place = Widget.FindPlace(value)!.Value;
                Press(place, isDown: true);
                Press(place, isDown: false);
                break;
            case "drag":
                var (from, to) = (ReadPlace(value.Split(' ')[0]), ReadPlace(value.Split(' ')[1]));
                Press(from, isDown: true);
                for (var share = 0f; share < 1; share += 0.1f)
                {
                    Input.Post(new InputEvent.MouseMoved(Vector2.Lerp(from, to, share)));
                    yield return null;
                }

                Press(to, isDown: false);
                break;
            case "area":
                yield return Wait.Until(() => IsIn(value));
                yield return null;
                yield return null;
                break;
            case "wait":
                yield return Wait.RealSeconds(float.Parse(value, CultureInfo.InvariantCulture));
                break;
            case "look":
                yield return Wait.Until(() => SceneLoader.FindAll<Camera>().Any());
                LookFrom(value.Split(',', ' '));
                yield return Wait.RealSeconds(0.3f);
                break;
            case "picture":
                Display.SaveScreenshot(Path.Combine(_pictureFolder, value + ".png"));
                break;
            default:
                throw new FormatException($"Nobody knows how to {command}.");
        }
    }

    private static bool IsIn(string area) =>
        SceneLoader.FindAll<SceneManager>().FirstOrDefault() is { IsSwitching: false, CurrentSceneInfo: { } current } && current.AnalyticsName == area;

    /// <summary>Sets the camera up somewhere: x, metres above the ground, z, degrees down and clockwise from north.</summary>
    private static void LookFrom(string[] view)
    {
        var numbers = Array.ConvertAll(view, number => float.Parse(number, CultureInfo.InvariantCulture));
        var (x, above, z) = (numbers[0], numbers[1], numbers[2]);
        SceneLoader.FindAll<Camera>().First().Transform.SetPose(
            new Vector3(x, (Terrain.Current?.HeightAt(x, z) ?? 0) + above, z),
            Turn.FromDegrees(new Vector3(numbers[3], numbers[4], 0)));
    }

    private static Vector2 ReadPlace(string text) => new(
        float.Parse(text.Split(',')[0], CultureInfo.InvariantCulture),
        float.Parse(text.Split(',')[1], CultureInfo.InvariantCulture));

    private static void Press(Vector2 place, bool isDown)
    {
        Input.Post(new InputEvent.MouseMoved(place));
        Input.Post(new InputEvent.MouseChanged(MouseButton.Left, isDown));
    }

    private void Tell(string what)
    {
        var sinceStart = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{sinceStart,6:F2} s  {Clock.RealTime - _begunAt,5:F2} s  {what}"));
        _begunAt = Clock.RealTime;
    }
}
