using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>All running tweens, and the ways to begin one for a value of any object.</summary>
public static class Tweens
{
    private static readonly List<Tween> Running = [];

    static Tweens() => RunStatics.Register(Running.Clear);

    public static ValueTween<float> Move(Living target, Func<float> read, Action<float> write, float end, float seconds) =>
        new(target, read, write, end, seconds, float.Lerp);

    public static ValueTween<Vector2> Move(Living target, Func<Vector2> read, Action<Vector2> write, Vector2 end, float seconds) =>
        new(target, read, write, end, seconds, Vector2.Lerp);

    public static ValueTween<Vector3> Move(Living target, Func<Vector3> read, Action<Vector3> write, Vector3 end, float seconds) =>
        new(target, read, write, end, seconds, Vector3.Lerp);

    public static ValueTween<Quaternion> Move(Living target, Func<Quaternion> read, Action<Quaternion> write, Quaternion end, float seconds) =>
        new(target, read, write, end, seconds, Quaternion.Slerp);

    /// <summary>Counts from one number to another and hands each to <paramref name="step"/>.</summary>
    public static ValueTween<float> Count(Living owner, float from, float to, float seconds, Action<float> step) =>
        new(owner, () => from, step, to, seconds, float.Lerp);

    /// <summary>Ends everything that moves this or was started for it, where it is and without a callback.</summary>
    public static void StopAll(Living living) => EndAll(living, complete: false);

    /// <summary>Jumps everything that moves this or was started for it to its end; its callbacks have run when this returns.</summary>
    public static void CompleteAll(Living living) => EndAll(living, complete: true);

    internal static void BeginRun() => StepLoop.AddSystem(StepPhase.Tweens, Advance);

    internal static void Add(Tween tween)
    {
        tween.IsRunning = true;
        if (!tween.IsListed)
        {
            tween.IsListed = true;
            Running.Add(tween);
        }
    }

    private static void EndAll(Living living, bool complete)
    {
        // A callback may start others; these are left to run.
        var count = Running.Count;
        for (var index = 0; index < count; index++)
        {
            if (Running[index].IsRunning)
            {
                Running[index].EndFor(living, complete);
            }
        }
    }

    private static void Advance()
    {
        for (var index = 0; index < Running.Count; index++)
        {
            var tween = Running[index];
            if (!tween.IsRunning)
            {
                continue;
            }

            if (tween.HasLostTarget)
            {
                tween.Stop();
                continue;
            }

            try
            {
                tween.Advance();
            }
            catch (Exception exception)
            {
                tween.Stop();
                EngineLog.Exception(exception, tween.Target);
            }
        }

        var kept = 0;
        for (var index = 0; index < Running.Count; index++)
        {
            var tween = Running[index];
            tween.IsListed = tween.IsRunning;
            if (tween.IsRunning)
            {
                Running[kept++] = tween;
            }
        }

        Running.RemoveRange(kept, Running.Count - kept);
    }
}
