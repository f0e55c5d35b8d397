namespace Bramblemane.Game;

/// <summary>Shows a hand that presses and holds, in place of the one before.</summary>
public sealed class LongPressGestureTutorialNode : GestureTutorialNode
{
    [RunnerInput]
    public void Show() => Tutorials.ShowLongPressGestureOverTransform(GetTarget(), Continuation(OnDestroy), ScreenSpaceOffset.Read(), WorldSpaceOffset.Read());

    [RunnerInput]
    public void Remove() => Tutorials.DestroyLongPressGestureTutorial();
}
