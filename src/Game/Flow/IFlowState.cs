namespace Bramblemane.Game;

/// <summary>One running instance of a flow graph, as its nodes see it.</summary>
public interface IFlowState
{
    /// <summary>The object the graph runs for, or null once it is gone.</summary>
    SceneObject? Owner { get; }

    bool IsDestroyed { get; }

    /// <summary>Events reach only enabled runners.</summary>
    bool IsEnabled { get; }

    FlowOverrides Overrides { get; }

    /// <summary>A needle for a chain that begins now.</summary>
    FlowNeedle NewNeedle();

    Routine StartRoutine(IEnumerator<Wait?> steps);

    /// <summary>Lets <paramref name="belonging"/> end with the runner.</summary>
    void Own(IDisposable belonging);

    void Disown(IDisposable belonging);

    /// <summary>The runner's one board of that kind, made when first asked for.</summary>
    T GetBlackboard<T>()
        where T : FlowBlackboard, new();

    void RegisterSubNeedle(FlowSubNeedle subNeedle);

    void UnregisterSubNeedle(FlowSubNeedle subNeedle);
}

/// <summary>What nodes must remember between two executions by the same runner.</summary>
public abstract class FlowBlackboard;
