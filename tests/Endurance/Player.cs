using System.Diagnostics;
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Plays the real game without a window until somebody kills it. Each start first checks what the last one left.</summary>
internal abstract class Player(string folder, int port, int friendsPort)
{
    /// <summary>Begins the line that tells the referee what was found, as "12 cats, 3 foals".</summary>
    public const string Checked = "CHECKED";

    private const int BeatsPerSecond = 10;

    private int _steps;

    protected static User User => Core.Get<UserManager>()!.LocalUser;

    protected string Folder => folder;

    /// <summary>How many times faster than a real game the steps come.</summary>
    protected virtual int Haste => 1;

    /// <summary>How long has been played there, in seconds of an idle machine: on a busy one they take longer.</summary>
    public static double SecondsPlayed(string folder) => BeatsOf(folder) is { Exists: true } beats ? (double)beats.Length / BeatsPerSecond : 0;

    /// <summary>Ends only when something was lost or came twice, and says what.</summary>
    public abstract string Play(long killedAt);

    protected GameHost Start(string scene) => GameHost.Start(new BramblemaneGame(), new RunOptions
    {
        IsHeadless = true,
        ProfileFolder = Path.Combine(folder, "profile"),
        ServerUrl = $"http://127.0.0.1:{port}/",
        FriendsUrl = $"http://127.0.0.1:{friendsPort}/",
        SceneName = scene,
    }) ?? throw new InvalidOperationException("The profile is in use.");

    protected bool Answer(Action<Action<bool>> ask)
    {
        bool? answer = null;
        ask(success => answer = success);
        while (answer is null)
        {
            Step(1);
        }

        return answer.Value;
    }

    protected void Step(int count)
    {
        for (var step = 0; step < count; step++)
        {
            var start = Stopwatch.GetTimestamp();
            StepLoop.Step();
            if (++_steps % (Clock.StepsPerSecond * Haste / BeatsPerSecond) == 0)
            {
                File.AppendAllText(BeatsOf(folder).FullName, ".");
            }

            var rest = TimeSpan.FromSeconds(Clock.StepSeconds / Haste) - Stopwatch.GetElapsedTime(start);
            if (rest > TimeSpan.Zero)
            {
                Thread.Sleep(rest);
            }
        }
    }

    /// <summary>As long as the number of beats that were played.</summary>
    private static FileInfo BeatsOf(string folder) => new(Path.Combine(folder, "beats"));
}
