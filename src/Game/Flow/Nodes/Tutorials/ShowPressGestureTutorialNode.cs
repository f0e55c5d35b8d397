namespace Bramblemane.Game;

/// <summary>Shows a hand that presses, in place of the one before.</summary>
public sealed class ShowPressGestureTutorialNode : GestureTutorialNode
{
    public Input<bool> DisplayOnMap;

    [RunnerInput]
    public void Show() =>
        Tutorials.ShowPressGestureOverTransform(GetTarget(), Continuation(OnDestroy), ScreenSpaceOffset.Read(), WorldSpaceOffset.Read(), DisplayOnMap.Read());

    [RunnerInput]
    public void Remove() => Tutorials.DestroyPressGestureTutorial();
}
