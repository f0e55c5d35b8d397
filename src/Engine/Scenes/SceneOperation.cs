namespace Bramblemane.Engine;

/// <summary>The loading or unloading of a scene; yield it to wait for its end.</summary>
public sealed class SceneOperation : Wait
{
    private readonly Action<SceneOperation> _run;

    internal SceneOperation(string sceneName, Action<SceneOperation> run)
    {
        SceneName = sceneName;
        _run = run;
    }

    public event Action<SceneOperation>? Completed;

    public string SceneName { get; }

    public Scene? Scene { get; internal set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }

    public bool IsDone { get; private set; }

    protected internal override bool IsOver() => IsDone;

    internal void Run()
    {
        _run(this);
        Progress = 1;
        IsDone = true;
        Completed?.Invoke(this);
    }
}
