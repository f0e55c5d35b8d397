using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A way to turn raw input into events of the canvas; it stands on the object of the <see cref="EventSystem"/>.</summary>
public abstract class InputModule : Component
{
    protected EventSystem EventSystem =>
        SceneObject.Get<EventSystem>() ?? throw new InvalidOperationException($"{this} needs an {nameof(Engine.EventSystem)} beside it.");

    /// <summary>Runs in every step, at work or not.</summary>
    protected internal virtual void UpdateModule()
    {
    }

    protected internal abstract bool ShouldActivate();

    protected internal virtual void Activate()
    {
    }

    protected internal virtual void Deactivate()
    {
    }

    protected internal abstract void Process();
}

/// <summary>What modules with pointers share: who is entered, when a press becomes a drag, and what a drag does.</summary>
public abstract class PointerInputModule : InputModule
{
    private readonly Dictionary<int, PointerEvent> _pointers = [];

    /// <summary>The pointer of that id, which is made on first use and moved to <paramref name="position"/>.</summary>
    protected PointerEvent MovePointer(int id, Vector2 position)
    {
        if (!_pointers.TryGetValue(id, out var pointer))
        {
            _pointers.Add(id, pointer = new PointerEvent(id) { Position = position });
        }

        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        return pointer;
    }

    protected void Forget(PointerEvent pointer) => _pointers.Remove(pointer.PointerId);

    /// <summary>Releases everything at once: what is pressed goes up without a click, what is dragged ends.</summary>
    protected void ReleaseAll()
    {
        foreach (var pointer in _pointers.Values)
        {
            EndPress(pointer);
            Hover(pointer, null);
        }

        _pointers.Clear();
    }

    protected static void EndPress(PointerEvent pointer)
    {
        Messages.Send<IPointerUp, PointerEvent>(pointer.Pressed, pointer, static (handler, sent) => handler.OnPointerUp(sent));
        FinishPress(pointer);
    }

    /// <summary>The last part of every release: nothing is pressed any more, and a drag ends.</summary>
    protected static void FinishPress(PointerEvent pointer)
    {
        pointer.IsClickEligible = false;
        (pointer.Pressed, pointer.RawPressed, pointer.ClickObject) = (null, null, null);
        if (pointer.IsDragging)
        {
            Messages.Send<IEndDrag, PointerEvent>(pointer.DragObject, pointer, static (handler, sent) => handler.OnEndDrag(sent));
        }

        pointer.IsDragging = false;
        pointer.DragObject = null;
    }

    /// <summary>Tells objects that the pointer left and entered them; those above both places hear nothing.</summary>
    protected static void Hover(PointerEvent pointer, SceneObject? entered)
    {
        if (pointer.Entered == entered && entered.IsAlive())
        {
            return;
        }

        var hovered = pointer.Hovered;
        for (var index = 0; index < hovered.Count; index++)
        {
            var left = hovered[index];
            if (left.IsAlive() && entered.IsAlive() && entered.Transform.IsWithin(left.Transform))
            {
                continue;
            }

            hovered.RemoveAt(index--);
            Messages.Send<IPointerExit, PointerEvent>(left, pointer, static (handler, sent) => handler.OnPointerExit(sent));
        }

        pointer.Entered = entered;
        var inner = 0;
        for (var current = entered?.Transform; current is not null && !hovered.Contains(current.SceneObject); current = current.Parent)
        {
            hovered.Insert(inner++, current.SceneObject);
            Messages.Send<IPointerEnter, PointerEvent>(current.SceneObject, pointer, static (handler, sent) => handler.OnPointerEnter(sent));
        }
    }

    /// <summary>Begins a drag once the pointer has left the press point far enough, and goes on with one that runs.</summary>
    protected void ProcessDrag(PointerEvent pointer)
    {
        if (pointer.Delta == Vector2.Zero || !pointer.DragObject.IsAlive())
        {
            return;
        }

        var threshold = pointer.UsesDragThreshold ? EventSystem.DragThreshold : 0;
        if (!pointer.IsDragging && Vector2.DistanceSquared(pointer.PressPosition, pointer.Position) >= threshold * threshold)
        {
            Messages.Send<IBeginDrag, PointerEvent>(pointer.DragObject, pointer, static (handler, sent) => handler.OnBeginDrag(sent));
            pointer.IsDragging = true;
        }

        if (!pointer.IsDragging)
        {
            return;
        }

        // A button in a list must not click after the list was scrolled.
        if (pointer.Pressed != pointer.DragObject)
        {
            Messages.Send<IPointerUp, PointerEvent>(pointer.Pressed, pointer, static (handler, sent) => handler.OnPointerUp(sent));
            pointer.IsClickEligible = false;
            (pointer.Pressed, pointer.RawPressed) = (null, null);
        }

        Messages.Send<IDrag, PointerEvent>(pointer.DragObject, pointer, static (handler, sent) => handler.OnDrag(sent));
    }
}
