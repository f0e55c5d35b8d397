namespace Bramblemane.Engine;

/// <summary>
/// One step of the game, the same with and without a window: scenes that come in, input, fixed hooks and physics, steps, coroutines,
/// tweens, movement, animation, late steps, cameras, layout, end-of-step waits, and last the end of what was destroyed.
/// </summary>
public static class StepLoop
{
    private static readonly List<Action>[] Systems = [.. Enum.GetValues<StepPhase>().Select(_ => new List<Action>())];

    /// <summary>Lets a part of the engine take part in every step of this run.</summary>
    public static void AddSystem(StepPhase phase, Action run) => Systems[(int)phase].Add(run);

    public static void Step()
    {
        Clock.BeginStep();
        GameThread.Deliver();

        // A scene that comes in has its cameras and figures in place before the first picture of it.
        SceneLoader.Advance();
        Run(StepPhase.Input);

        Lifecycle.StartWaiting();
        if (Clock.Scale > 0)
        {
            Lifecycle.FixedSteps.Run();
            Run(StepPhase.Physics);
            Routines.Resume(WaitPhase.AfterPhysics);
            Lifecycle.StartWaiting();
        }

        Lifecycle.Steps.Run();
        Routines.Resume(WaitPhase.Step);
        Run(StepPhase.Tweens);
        Run(StepPhase.Movement);
        Run(StepPhase.Animation);

        Lifecycle.StartWaiting();
        Lifecycle.LateSteps.Run();
        Run(StepPhase.Cameras);
        Run(StepPhase.Layout);

        Routines.Resume(WaitPhase.EndOfStep);
        Lifecycle.DestroyDoomed();
    }

    internal static void Clear()
    {
        foreach (var systems in Systems)
        {
            systems.Clear();
        }
    }

    private static void Run(StepPhase phase)
    {
        var systems = Systems[(int)phase];
        for (var index = 0; index < systems.Count; index++)
        {
            try
            {
                systems[index]();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, phase);
            }
        }
    }
}
