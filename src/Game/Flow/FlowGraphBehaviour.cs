namespace Bramblemane.Game;

/// <summary>Runs a graph that content placed in a scene.</summary>
public sealed class FlowGraphBehaviour : FlowGraphRunnerBehaviour
{
    [Required]
    public FlowGraph? Graph;

    /// <summary>Starts when the object is made, so that being switched on for the first time counts for the graph.</summary>
    public bool RunOnAwake;

    public bool RunOnStart = true;

    protected override void OnWake()
    {
        if (RunOnAwake)
        {
            Init(Graph);
        }
    }

    protected override void OnStart()
    {
        if (RunOnStart)
        {
            Init(Graph);
        }
    }
}

/// <summary>Runs a graph on an object that something in the game chose.</summary>
public sealed class FlowGraphAddComponentBehaviour : FlowGraphRunnerBehaviour;
