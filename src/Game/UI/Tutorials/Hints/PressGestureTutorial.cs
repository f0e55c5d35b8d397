namespace Bramblemane.Game;

/// <summary>Shows where to press, until the player has.</summary>
public sealed class PressGestureTutorial : GestureTutorial, IPointerDown
{
    public void OnPointerDown(PointerEvent pointer) => SceneObject.Destroy();

    protected override void OnTargetFingerDown() => SceneObject.Destroy();
}
