/*
 * Finds the ScrollView of ScrollRectObject, scrolls it to the target's transform and then runs
 * OnComplete in the same call, without a wait in between.
 */
namespace Bramblemane.Game;

/// <summary>Scrolls a list until one of its entries is seen.</summary>
public sealed class UIScrollToMeNode : FlowRunnerNode
{
    public Input<SceneObject> ScrollRectObject;
    public Input<SceneObject> TargetObject;
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void Run()
    {
        GetComponent<ScrollView>(ScrollRectObject, "No ScrollRectObject set", "ScrollRectObject is missing a ScrollRectComponent")
            .ScrollToObject(GetObject(TargetObject, "No TargetObject set").Transform);
        ExecutePort(OnComplete);
    }
}
