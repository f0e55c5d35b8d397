namespace Bramblemane.Engine;

/// <summary>The loading or unloading of a scene; yield it to wait for its end.</summary>
public sealed class SceneOperation : Wait
{
    private readonly Action<SceneOperation> _run;
    private readonly Func<Task>? _workAhead;
    private Task? _work;
    private double _begunAt;

    internal SceneOperation(string sceneName, Action<SceneOperation> run, Func<Task>? workAhead = null)
    {
        SceneName = sceneName;
        _run = run;
        _workAhead = workAhead;
    }

    public event Action<SceneOperation>? Completed;

    public string SceneName { get; }

    public Scene? Scene { get; internal set; }

    /// <summary>
    /// From 0 to 1. The length of the work is not known beforehand: this nears 1 with time and gets there at the end.
    /// </summary>
    public float Progress => IsDone ? 1 : _work is null ? 0 : 1 - (1 / (1 + (float)(Clock.RealTime - _begunAt)));

    public bool IsDone { get; private set; }

    protected internal override bool IsOver() => IsDone;

    /// <summary>True when nothing is left to do but to put the scene there, which happens within one step.</summary>
    internal bool IsReady()
    {
        if (_work is null)
        {
            _begunAt = Clock.RealTime;
            Guard.Run(SceneName, () => _work = _workAhead?.Invoke());
            _work ??= Task.CompletedTask;
        }

        Clock.AwaitUnderTest(_work);
        return _work.IsCompleted;
    }

    internal void Run()
    {
        _run(this);
        IsDone = true;
        Completed?.Invoke(this);
    }
}
