/*
 * Keeps at most one copy of a highlighted object, replaced by the next highlight.
 */
namespace Bramblemane.Game;

/// <summary>Explains a part of a window beside a copy of that part.</summary>
[OnRectangle]
public sealed class TextBubble : Component
{
    [Authored]
    [Required]
    private Label _bubbleHeaderText = null!;

    [Authored]
    [Required]
    private Label _bubbleBodyText = null!;

    private SceneObject? _bubbleClonedObject;

    public void HighlightObject(SceneObject targetObj, string headerText, string bodyText)
    {
        // The field remembers a single copy, so the earlier one has to go before it is
        // overwritten, or it would stay on screen with nothing left to remove it.
        TryDestroyBubbleClone();
        SceneObject.ActiveSelf = true;
        _bubbleClonedObject = Template.Copy(targetObj, Transform);
        _bubbleClonedObject.Transform.Position = targetObj.Transform.Position;
        _bubbleClonedObject.Add<CanvasGroup>().BlocksRaycasts = false;
        (_bubbleHeaderText.Text, _bubbleBodyText.Text) = (headerText, bodyText);
    }

    public void TryDestroyBubbleClone() => _bubbleClonedObject.OrNone()?.Destroy();
}
