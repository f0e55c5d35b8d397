/*
 * Turns touches, mouse buttons, the wheel and named axes into messages to scene objects, one pass
 * per call of Process. A pass serves the selected object first, then the touches, and the mouse
 * only when there is no touch; moves, submit and cancel come last, unless the selected object has
 * used the pass. Press stores in the pointer what was hit, and Release reads it back to decide on
 * up, click and drop, so a pointer must go through them in this order. UpdateModule keeps the
 * mouse positions that ShouldActivate compares, and ends a press when focus is lost.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Plays the canvas with a touch screen, of which it follows one finger at a time, or else with mouse and keys.
/// Nothing happens while the window has no focus.
/// </summary>
public sealed class ZBStandaloneInputModule : PointerInputModule
{
    private const float DoubleClickSeconds = 0.3f;
    /// <summary>
    /// Measured against the length of both axes together: 0.5 on each gives 0.71 and moves, 0.5 on
    /// one alone does not.
    /// </summary>
    private const float DeadZone = 0.6f;

    private int? _touchingId;
    /// <summary>
    /// Negative infinity lets the first move through, however long the wait is.
    /// </summary>
    private double _previousActionTime = double.NegativeInfinity;
    private Vector2 _lastMoveVector;
    /// <summary>
    /// Moves sent in one direction without letting go; at exactly 1 the next move waits for
    /// RepeatDelay.
    /// </summary>
    private int _consecutiveMoveCount;
    private Vector2 _lastMousePosition;
    private Vector2 _mousePosition;
    private SceneObject? _currentFocusedSceneObject;
    /// <summary>
    /// Set by Press and Release alike, for touch and mouse, so it outlasts the release until focus
    /// is lost or the module is deactivated.
    /// </summary>
    private PointerEvent? _inputPointerEvent;

    [Authored]
    public string HorizontalAxis { get; set; } = "Horizontal";

    [Authored]
    public string VerticalAxis { get; set; } = "Vertical";

    [Authored]
    public string SubmitButton { get; set; } = "Submit";

    [Authored]
    public string CancelButton { get; set; } = "Cancel";

    [Authored]
    public float InputActionsPerSecond { get; set; } = 10;

    /// <summary>Seconds until a held key moves the selection a second time.</summary>
    [Authored]
    public float RepeatDelay { get; set; } = 0.5f;

    /// <summary>Keeps the module at work without any input.</summary>
    [Authored]
    public bool ForceModuleActive { get; set; }

    /// <summary>The object under the mouse.</summary>
    public SceneObject? GetCurrentFocusedSceneObject() => _currentFocusedSceneObject.OrNone();

    protected internal override void UpdateModule()
    {
        // The two positions shift with each call, so they differ only if the mouse moved between
        // the last two calls.
        if (Input.HasFocus)
        {
            (_lastMousePosition, _mousePosition) = (_mousePosition, Input.MousePosition);
            return;
        }

        if (_inputPointerEvent is { IsDragging: true } pointer)
        {
            // A drag cut short by lost focus still gets its pointer up and its drop, on the object
            // last found under it.
            Release(pointer, isTouch: false);
        }
        else if (_inputPointerEvent is { } pressed)
        {
            // The button may come up unseen, and nothing must follow the mouse without it.
            EndPress(pressed);
        }

        // Without this, each further call without focus would end the same press again.
        _inputPointerEvent = null;
    }

    protected internal override bool ShouldActivate() =>
        ForceModuleActive
        || NamedInput.WentDown(SubmitButton)
        || NamedInput.WentDown(CancelButton)
        || NamedInput.Axis(HorizontalAxis) != 0
        || NamedInput.Axis(VerticalAxis) != 0
        || _mousePosition != _lastMousePosition
        || Input.WentDown(MouseButton.Left)
        || Input.Touches.Count > 0;

    protected internal override void Activate()
    {
        if (!Input.HasFocus)
        {
            return;
        }

        // Equal positions keep the way the mouse went before activation from counting as movement
        // in ShouldActivate.
        _mousePosition = _lastMousePosition = Input.MousePosition;
        EventSystem.Select(EventSystem.Selected ?? EventSystem.FirstSelected);
    }

    protected internal override void Deactivate()
    {
        ReleaseAll();
        _touchingId = null;
        _inputPointerEvent = null;
        EventSystem.Select(null);
    }

    protected internal override void Process()
    {
        if (!Input.HasFocus)
        {
            return;
        }

        // The answer holds back moves, submit and cancel below, so a selected object that consumes
        // keys doesn't also lose the selection to them.
        var isUsed = SendUpdateSelected();
        if (!ProcessTouches())
        {
            ProcessMouse();
        }

        // SendMove runs only if the first two conditions hold, and a move that a handler used
        // leaves no submit or cancel for this pass.
        if (EventSystem.SendsNavigationEvents && !isUsed && !SendMove())
        {
            SendSubmitOrCancel();
        }
    }

    private bool ProcessTouches()
    {
        for (var index = 0; index < Input.Touches.Count; index++)
        {
            var touch = Input.Touches[index];
            // While a finger is followed, others are skipped; while none is, only a touch that has
            // just begun is taken up. With finger 3 followed, finger 5 is passed over, and it
            // isn't picked up halfway when 3 lifts.
            if (touch.IsIndirect || (_touchingId is { } followed ? followed != touch.FingerId : touch.Phase != TouchPhase.Began))
            {
                continue;
            }

            _touchingId = touch.FingerId;
            var pointer = MovePointer(touch.FingerId, touch.Position);
            // A cancelled touch is released over nothing, not over the object where it happened to
            // stop.
            pointer.Current = touch.Phase == TouchPhase.Cancelled ? null : EventSystem.FindTop(touch.Position);
            if (touch.Phase == TouchPhase.Began)
            {
                Press(pointer, isTouch: true);
            }

            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            {
                // Release still needs the pointer's press data, so Forget comes last. Clearing the
                // id lets a touch later in this same loop be taken up if it has just begun.
                Release(pointer, isTouch: true);
                _touchingId = null;
                Forget(pointer);
                continue;
            }

            Hover(pointer, pointer.Current);
            ProcessDrag(pointer);
        }

        // Ignored touches count too, so the mouse stays silent as long as any finger is down.
        return Input.Touches.Count > 0;
    }

    private void ProcessMouse()
    {
        var left = MovePointer(PointerEvent.LeftMouse, Input.MousePosition);
        // One search serves all three buttons, which share the mouse position.
        _currentFocusedSceneObject = left.Current = EventSystem.FindTop(Input.MousePosition);
        ProcessButton(left, MouseButton.Left);
        Hover(left, left.Current);
        ProcessDrag(left);
        ProcessOtherButton(PointerEvent.RightMouse, MouseButton.Right, left.Current);
        ProcessOtherButton(PointerEvent.MiddleMouse, MouseButton.Middle, left.Current);
        if (new Vector2(Input.SidewaysWheel, Input.Wheel) is var turned && turned != Vector2.Zero)
        {
            left.ScrollDelta = turned;
            Messages.SendUp<IScroll, PointerEvent>(left.Current, left, static (handler, sent) => handler.OnScroll(sent));
        }
    }

    private void ProcessOtherButton(int id, MouseButton button, SceneObject? under)
    {
        var pointer = MovePointer(id, Input.MousePosition);
        pointer.Current = under;
        ProcessButton(pointer, button);
        ProcessDrag(pointer);
    }

    private void ProcessButton(PointerEvent pointer, MouseButton button)
    {
        // Down is handled before up, so a click that starts and ends within one step still goes
        // through both Press and Release.
        if (Input.WentDown(button))
        {
            Press(pointer, isTouch: false);
        }

        if (Input.WentUp(button))
        {
            Release(pointer, isTouch: false);
        }
    }

    private void Press(PointerEvent pointer, bool isTouch)
    {
        var under = pointer.Current;
        _inputPointerEvent = pointer;
        pointer.IsClickEligible = true;
        pointer.Delta = Vector2.Zero;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.PressPosition = pointer.Position;
        // Comes before the pointer down message, so that a selection made by its handler isn't
        // cleared again.
        if (Messages.FindHandler<ISelect>(under) != EventSystem.Selected)
        {
            EventSystem.Select(null);
        }

        // A finger hovers over nothing before it lands; the mouse gets its hover from
        // ProcessMouse.
        if (isTouch)
        {
            Hover(pointer, under);
        }

        var clickObject = Messages.FindHandler<IPointerClick>(under);
        var pressed = Messages.SendUp<IPointerDown, PointerEvent>(under, pointer, static (handler, sent) => handler.OnPointerDown(sent)) ?? clickObject;
        var now = Clock.UnscaledTime;
        // Must read LastPressed and ClickTime before they are overwritten below. Each press
        // restarts the 0.3 seconds: presses on one object at 0, 0.2 and 0.4 count 1, 2 and 3,
        // while one at 0.8 starts again at 1.
        var isRepeated = pressed is not null && pressed == pointer.LastPressed && now - pointer.ClickTime < DoubleClickSeconds;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.ClickTime = now;
        pointer.LastPressed = pointer.Pressed = pressed;
        pointer.RawPressed = under;
        pointer.ClickObject = clickObject;
        pointer.DragObject = Messages.FindHandler<IDrag>(under);
        Messages.Send<IInitializeDrag, PointerEvent>(pointer.DragObject, pointer, static (handler, sent) => handler.OnInitializeDrag(sent));
    }

    private void Release(PointerEvent pointer, bool isTouch)
    {
        var under = pointer.Current;
        _inputPointerEvent = pointer;
        Messages.Send<IPointerUp, PointerEvent>(pointer.Pressed, pointer, static (handler, sent) => handler.OnPointerUp(sent));
        // The click needs the same click handler under the pointer as at the press; sliding
        // between two children of one button still clicks it.
        if (pointer is { IsClickEligible: true, ClickObject: { } clicked } && Messages.FindHandler<IPointerClick>(under) == clicked)
        {
            Messages.Send<IPointerClick, PointerEvent>(clicked, pointer, static (handler, sent) => handler.OnPointerClick(sent));
        }

        if (pointer.IsDragging)
        {
            Messages.SendUp<IDrop, PointerEvent>(under, pointer, static (handler, sent) => handler.OnDrop(sent));
        }

        // Up, click and drop have gone out by now, so their handlers saw the press data before it
        // was closed.
        FinishPress(pointer);
        if (isTouch)
        {
            Hover(pointer, null);
        }
        else if (pointer.PointerId == PointerEvent.LeftMouse && under != pointer.Entered)
        {
            // Leaving first and entering again makes the hover start afresh on what lies under the
            // mouse after the press.
            Hover(pointer, null);
            Hover(pointer, under);
        }
    }

    private bool SendUpdateSelected()
    {
        var isUsed = false;
        // Selected is read anew each turn, because a handler may change or clear it. The |= calls
        // the remaining handlers even after one has answered true.
        for (var index = 0; EventSystem.Selected is { } selected && index < selected.Components.Count; index++)
        {
            isUsed |= selected.Components[index] is IUpdateSelected handler and Component { IsActiveAndEnabled: true } && handler.OnUpdateSelected();
        }

        return isUsed;
    }

    private bool SendMove()
    {
        var vector = new Vector2(NamedInput.Axis(HorizontalAxis), NamedInput.Axis(VerticalAxis));
        if (vector == Vector2.Zero)
        {
            _consecutiveMoveCount = 0;
            return false;
        }

        var now = Clock.UnscaledTime + Clock.Tolerance;
        var isSameDirection = Vector2.Dot(vector, _lastMoveVector) > 0;
        // With the defaults a key held from 0 moves at 0, 0.5, 0.6 and 0.7 seconds. A turn to the
        // side or back has a dot product of 0 or less, and waits just 0.1 seconds.
        var wait = isSameDirection && _consecutiveMoveCount == 1 ? RepeatDelay : 1 / InputActionsPerSecond;
        if (now < _previousActionTime + wait)
        {
            return false;
        }

        // A push too weak to move ends the series, as letting go does.
        if (vector.Length() < DeadZone)
        {
            _consecutiveMoveCount = 0;
            return false;
        }

        _consecutiveMoveCount = isSameDirection ? _consecutiveMoveCount + 1 : 1;
        _previousActionTime = Clock.UnscaledTime;
        _lastMoveVector = vector;
        var isUsed = false;
        for (var index = 0; EventSystem.Selected is { } selected && index < selected.Components.Count; index++)
        {
            isUsed |= selected.Components[index] is IMove handler and Component { IsActiveAndEnabled: true } && handler.OnMove(new MoveEvent(vector));
        }

        return isUsed;
    }

    private void SendSubmitOrCancel()
    {
        if (NamedInput.WentDown(SubmitButton))
        {
            Messages.Send<ISubmit, object?>(EventSystem.Selected, null, static (handler, _) => handler.OnSubmit());
        }

        if (NamedInput.WentDown(CancelButton))
        {
            Messages.Send<ICancel, object?>(EventSystem.Selected, null, static (handler, _) => handler.OnCancel());
        }
    }
}
