/*
 * Checks the press's current object against the button's own, so a press that reports another
 * object leaves the window open.
 */
namespace Bramblemane.Game;

/// <summary>Stays until its one button is pressed.</summary>
public sealed class TutorialClose : TutorialWindow, IPointerDown
{
    [Authored]
    [Required]
    private RectTransform _button = null!;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Current == _button.SceneObject)
        {
            HandOver(pointer);
        }
    }
}
