namespace Bramblemane.Game;

/// <summary>What the nodes share that show a hand over something, until the player does as it does.</summary>
public abstract class GestureTutorialNode : FlowRunnerNode
{
    private readonly Injected<TutorialManager> _tutorialManager = new();

    public Input<SceneObject> Target;
    public Input<Vector2> ScreenSpaceOffset;
    public Input<Vector3> WorldSpaceOffset;

    /// <summary>The hint is gone, for whatever reason.</summary>
    [Later]
    public RunnerOutput OnDestroy;

    protected TutorialManager Tutorials => _tutorialManager.Required;

    protected Transform GetTarget() => GetObject(Target, "Did not find SceneObject").Transform;
}
