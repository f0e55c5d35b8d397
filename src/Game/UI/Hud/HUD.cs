using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Game;

/// <summary>
/// The buttons and displays that lie over a scene. It has named states; each says which of its elements are in view,
/// the others slide away.
/// </summary>
public abstract partial class HUD : Component
{
    /// <summary>The first entry for a state counts.</summary>
    [Authored]
    private StateComponent[] _states = [];

    private HUDComponent[] _components = [];
    private ScreenOrientation _lastOrientation = ScreenOrientation.LandscapeLeft;

    public StateComponent? CurrentState { get; private set; }

    public StateComponent? PrevoiusState { get; private set; }

    public bool IsVisible { get; private set; }

    public void Initialize()
    {
        _components = [.. SceneObject.GetAllInChildren<HUDComponent>()];
        foreach (var state in _states)
        {
            state.TakeIn(_components);
        }

        OnInitialize();
    }

    /// <summary>A hidden HUD changes as well, and shows the new state's elements.</summary>
    /// <param name="overridePrevoiusState">Lets a later return stay in this state.</param>
    public void SetState(State stateName, bool forceState = false, bool overridePrevoiusState = false)
    {
        if (Array.Find(_states, entry => entry.State == stateName) is not { } state || (state == CurrentState && !forceState))
        {
            return;
        }

        PrevoiusState = overridePrevoiusState ? state : CurrentState;
        CurrentState = state;
        ApplyState();
    }

    public void ReturnToPreviousState(bool forceState = false)
    {
        if (PrevoiusState is { } previous)
        {
            SetState(previous.State, forceState);
        }
    }

    public virtual void Show()
    {
        IsVisible = true;
        ApplyState();
    }

    public virtual void Hide(bool instantTransition)
    {
        IsVisible = false;
        foreach (var component in _components)
        {
            component.Hide(instantTransition);
        }
    }

    /// <summary>Where the element of exactly that class stands while it is shown.</summary>
    public Vector3 GetVisiblePositionOfComponent(Type type) =>
        Array.Find(_components, component => component.GetType() == type)?.VisiblePosition ?? Vector3.Zero;

    public bool CanGetComponent<T>([NotNullWhen(true)] out T? hudComponent)
        where T : HUDComponent
    {
        hudComponent = (T?)Array.Find(_components, component => component.GetType() == typeof(T));
        if (hudComponent is null)
        {
            Log.E($"Couldn't get component of type {typeof(T).Name} from HUD");
        }

        return hudComponent is not null;
    }

    protected abstract void SetupEventListeners();

    protected abstract void RemoveEventListeners();

    protected abstract void OnInitialize();

    protected override void OnEnable() => SetupEventListeners();

    protected override void OnDisable() => RemoveEventListeners();

    protected override void OnStep()
    {
        if (Display.Orientation == _lastOrientation)
        {
            return;
        }

        // Elements beside a cut-out of the screen have moved.
        _lastOrientation = Display.Orientation;
        if (IsVisible)
        {
            ApplyState();
        }
    }

    private void ApplyState()
    {
        if (CurrentState is not { } state)
        {
            return;
        }

        foreach (var component in _components)
        {
            if (component is HUDConditionalComponent || state.Components.Contains(component))
            {
                component.Show();
            }
            else
            {
                component.Hide();
            }
        }
    }

    /// <summary>What one state shows.</summary>
    public sealed class StateComponent
    {
        public State State;

        public HUDComponent[] Components = [];

        /// <summary>Elements with conditions of their own show in every state that does not name them here.</summary>
        public HUDConditionalComponent[] CondComponentsToAlwaysHide = [];

        /// <summary>Elements name their states themselves, so that one is added to a HUD in one place.</summary>
        internal void TakeIn(HUDComponent[] elements)
        {
            var elsewhere = elements.OfType<HUDConditionalComponent>().Where(element => element.ShownIn.Length > 0 && !element.ShownIn.Contains(State));
            Components = [.. Components.Union(elements.Where(element => element.ShownIn.Contains(State)))];
            CondComponentsToAlwaysHide = [.. CondComponentsToAlwaysHide.Union(elsewhere)];
        }
    }
}
