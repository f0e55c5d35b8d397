namespace Bramblemane.Engine;

/// <summary>Something that moves by itself in every step, after everything else has moved.</summary>
internal interface IAnimated
{
    void Animate();
}

/// <summary>Runs timelines, then everything animated, in the animation phase of a step.</summary>
internal static class AnimationSystem
{
    private static readonly List<IAnimated> Running = [];
    private static readonly List<IAnimated> Directors = [];
    private static readonly List<IAnimated?> ThisStep = [];

    static AnimationSystem() => RunStatics.Register(() =>
    {
        Running.Clear();
        Directors.Clear();
    });

    public static void BeginRun() => StepLoop.AddSystem(StepPhase.Animation, Animate);

    public static void Add(IAnimated animated) => Running.Add(animated);

    /// <summary>Directors tell animated bodies what to do, so they come first.</summary>
    public static void AddDirector(IAnimated director) => Directors.Add(director);

    public static void Remove(IAnimated animated)
    {
        Running.Remove(animated);
        Directors.Remove(animated);
        if (ThisStep.IndexOf(animated) is var index and >= 0)
        {
            ThisStep[index] = null;
        }
    }

    private static void Animate()
    {
        // Calls from clips may switch others on and off.
        ThisStep.AddRange(Directors);
        ThisStep.AddRange(Running);
        for (var index = 0; index < ThisStep.Count; index++)
        {
            try
            {
                ThisStep[index]?.Animate();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, ThisStep[index]);
            }
        }

        ThisStep.Clear();
    }
}
