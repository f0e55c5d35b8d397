namespace Bramblemane.Game;

/// <summary>An explanation that a button shows and puts away again.</summary>
[OnRectangle]
public sealed class UIClickDescription : Component
{
    public void ToggleVisibility() => SceneObject.ActiveSelf = !SceneObject.ActiveSelf;

    protected override void OnWake() => SceneObject.ActiveSelf = false;
}
