namespace Bramblemane.Engine;

// Each of these is heard by every enabled component of the object that an event goes to.
// An event that "climbs" goes to the nearest object above the pointer that has a handler.

/// <summary>Climbs from what lies under the pointer.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Goes to the object that took the press, wherever the pointer is by now.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent pointer);
}

/// <summary>Sent when the button goes down, to the object that would be dragged.</summary>
public interface IInitializeDrag
{
    void OnInitializeDrag(PointerEvent pointer);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

/// <summary>Climbs from what a dragged object is let go over.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent pointer);
}

public interface IScroll
{
    void OnScroll(PointerEvent pointer);
}

public interface ISelect
{
    void OnSelect();
}

public interface IDeselect
{
    void OnDeselect();
}

/// <summary>Heard in every step by the selected object; answer true to keep the keys from moving the selection.</summary>
public interface IUpdateSelected
{
    bool OnUpdateSelected();
}

/// <summary>Answer true when the move was of use here.</summary>
public interface IMove
{
    bool OnMove(MoveEvent move);
}

public interface ISubmit
{
    void OnSubmit();
}

public interface ICancel
{
    void OnCancel();
}
