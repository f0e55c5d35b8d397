/*
 * Starts coroutines, carries them on in each phase of a step and stops them. Start runs a routine
 * at once up to its first wait; Resume first gathers those that are due and then runs them, so
 * routines started meanwhile can join Running without disturbing the loop. Ended ones stay in
 * Running until Resume or Clear takes them out.
 */
namespace Bramblemane.Engine;

/// <summary>All coroutines of the run, in the order they were started.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];
    private static readonly List<Routine> Resuming = [];

    public static Routine Start(Component owner, IEnumerator<Wait?> steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.IsDestroyed || owner.IsEnding || !owner.SceneObject.IsActive)
        {
            EngineLog.Warning("A routine cannot start on an object that is switched off.", owner);
            // Handed back as ended, so that a coroutine which yields it does not wait for ever.
            routine.Stop();
            return routine;
        }

        Running.Add(routine);
        routine.Resume();
        return routine;
    }

    public static void Resume(WaitPhase phase)
    {
        if (Running.Count == 0)
        {
            return;
        }

        // "Next step" means the next one, also for what began to wait earlier in this step.
        Resuming.Clear();
        foreach (var routine in Running)
        {
            if (!routine.HasEnded && routine.ResumesIn == phase && (phase != WaitPhase.Step || routine.WaitsSince < Clock.Step))
            {
                Resuming.Add(routine);
            }
        }

        foreach (var routine in Resuming)
        {
            routine.Resume();
        }

        Running.RemoveAll(static routine => routine.HasEnded);
    }

    public static void StopAllOf(Component owner)
    {
        // Goes by index and removes nothing, because finally blocks run by Stop may start routines
        // and lengthen the list.
        for (var index = 0; index < Running.Count; index++)
        {
            if (Running[index].Owner == owner)
            {
                Running[index].Stop();
            }
        }
    }

    public static void Clear()
    {
        foreach (var routine in Running.ToArray())
        {
            routine.Stop();
        }

        Running.Clear();
    }
}
