namespace Bramblemane.Engine;

/// <summary>Does something when it is clicked: what content names, then what code has added.</summary>
[ShortForm(nameof(OnClick))]
public class Button : Widget, IPointerClick, ISubmit
{
    public Operation? OnClick;

    public Listeners<Button> Clicked { get; } = new();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.PointerId >= PointerEvent.LeftMouse && CanBeUsed)
        {
            Click();
        }
    }

    public void OnSubmit()
    {
        if (CanBeUsed)
        {
            Click();
        }
    }

    /// <summary>Does what a click does, even while the player could not click.</summary>
    public void Click()
    {
        OnClick?.Call(this);
        Clicked.Invoke(this, this);
    }

    public override void CheckContent(Action<string, string> report) => CheckOperation(OnClick, nameof(OnClick), report);
}
