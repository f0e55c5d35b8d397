namespace Bramblemane.Game;

/// <summary>Closes the window that it lies in by a tap, or else takes its canvas away.</summary>
[OnRectangle]
public sealed class UIDialogueClose : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent pointer)
    {
        if (SceneObject.GetInParents<Window>() is { } window)
        {
            window.Close();
        }
        else
        {
            SceneObject.GetInParents<Canvas>()?.SceneObject.Destroy();
        }
    }
}
