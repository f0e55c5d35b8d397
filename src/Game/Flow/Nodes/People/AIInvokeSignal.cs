namespace Bramblemane.Game;

/// <summary>Tells somebody who acts on their own what is going on.</summary>
public sealed class AIInvokeSignal : FlowRunnerNode
{
    public Input<SceneObject> SceneObject;
    public Input<GenericSignal> Signal;

    /// <summary>Without an object it is the one that the graph runs on.</summary>
    public bool UseOwner = true;

    [RunnerInput]
    public void InvokeSignal()
    {
        var target = SceneObject.Read().OrNone() ?? (UseOwner ? GetFlowState().Owner : null) ?? throw NodeError("Could not find AI SceneObject");
        var mind = target.Get<AIBase>() ?? throw NodeError("Could not find AI Base component on SceneObject");
        mind.InvokeSignal(Signal.Read() ?? throw NodeError("Signal is not defined."));
    }
}
