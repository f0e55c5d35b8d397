using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Connects the player's input to the canvas: lets one input module work in every step, and knows what is selected.</summary>
[CreationOrder(-1000)]
public sealed class EventSystem : Component
{
    private static readonly List<EventSystem> Systems = [];

    private readonly List<CanvasHit> _hits = [];
    private bool _isSelecting;

    /// <summary>How far a pressed pointer must move before it drags, in units.</summary>
    public int DragThreshold = 5;

    /// <summary>Whether keys move the selection.</summary>
    public bool SendsNavigationEvents = true;

    public SceneObject? FirstSelected;

    public static EventSystem? Current => Systems.Count > 0 ? Systems[0] : null;

    /// <summary>The module at work; none until the first step after this was switched on.</summary>
    public InputModule? CurrentModule { get; private set; }

    public SceneObject? Selected { get; private set; }

    /// <summary>The top-most object at a point of the screen.</summary>
    public SceneObject? FindTop(Vector2 position)
    {
        CanvasSystem.Raycast(position, _hits);
        return _hits.Count > 0 ? _hits[0].SceneObject : null;
    }

    public void Select(SceneObject? selected)
    {
        if (_isSelecting || selected == Selected)
        {
            return;
        }

        _isSelecting = true;
        var earlier = Selected;
        Selected = selected;
        Messages.Send<IDeselect, object?>(earlier, null, static (handler, _) => handler.OnDeselect());
        Messages.Send<ISelect, object?>(Selected, null, static (handler, _) => handler.OnSelect());
        _isSelecting = false;
    }

    protected internal override void OnEnable() => Systems.Add(this);

    protected internal override void OnDisable()
    {
        Systems.Remove(this);
        CurrentModule?.Deactivate();
        CurrentModule = null;
    }

    protected internal override void OnStep()
    {
        if (Current != this)
        {
            return;
        }

        if (!Selected.IsAlive())
        {
            Selected = null;
        }

        InputModule? wanted = null;
        for (var index = 0; index < SceneObject.Components.Count; index++)
        {
            if (SceneObject.Components[index] is not InputModule { IsActiveAndEnabled: true } module)
            {
                continue;
            }

            module.UpdateModule();
            if (wanted is null && module.ShouldActivate())
            {
                wanted = module;
            }
        }

        // An idle module stays current until another one asks to be.
        wanted ??= CurrentModule is { IsActiveAndEnabled: true } ? CurrentModule : SceneObject.GetAll<InputModule>().FirstOrDefault(module => module.Enabled);
        if (wanted == CurrentModule)
        {
            CurrentModule?.Process();
            return;
        }

        CurrentModule?.Deactivate();
        CurrentModule = wanted;
        CurrentModule?.Activate();
    }
}
