namespace Bramblemane.Game;

/// <summary>Keeps a tap from whatever lies behind or around it.</summary>
[OnRectangle]
public sealed class UIDialogueBlocker : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent pointer)
    {
    }
}
