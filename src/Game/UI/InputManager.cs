using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>
/// Hands pointer input to its receivers: the main one that registered last, and every additive one. It also switches the
/// input of the interface off until all who asked for that have taken it back.
/// </summary>
public sealed class InputManager : Component, IInjectable
{
    private readonly Injected<DebugManager> _debugManager = new();
    private readonly List<IInputData> _dataList = [];
    private readonly List<PointerNow> _pointers = [];
    private readonly Dictionary<int, InputData> _fingers = [];
    private readonly Stack<InputData> _pool = [];
    private readonly List<IInputReceiver> _mainReceivers = [];
    private readonly List<IInputReceiver> _additiveReceivers = [];
    private InputModule? _disabledModule;
    private int _disableCount;

    /// <summary>One pointer from the press to the release.</summary>
    public interface IInputData
    {
        /// <summary>The finger's id; the left mouse button is 0, the right one 1.</summary>
        int Id { get; }

        /// <summary>In units of the logical screen, from its lower left corner.</summary>
        Vector3 Position { get; }

        float TimeSinceDown { get; }

        Vector3 PositionAtDown { get; }

        /// <summary>Where it was in the last step.</summary>
        Vector3 PrevPosition { get; }

        float DeltaDistanceSinceDown { get; }

        /// <summary>It was taken away, not lifted, and must not count as a tap.</summary>
        bool Canceled { get; }
    }

    /// <summary>Seconds that the quickest press may last and still be a click.</summary>
    [Authored]
    public float StandardClickDuration { get; private set; } = 0.3f;

    /// <summary>Seconds from which a press is a long one.</summary>
    [Authored]
    public float LongPressDuration { get; private set; } = 0.5f;

    public int FingersDown { get; private set; }

    /// <summary>The pointers of this step, in the order they came down.</summary>
    public IReadOnlyList<IInputData> Pointers => _dataList;

    /// <summary>False while at least one caller has switched input off.</summary>
    public bool IsEnabled => _disableCount == 0;

    /// <summary>The testers' menu lies over everything, and keeps the back key to itself.</summary>
    public bool IsAndroidBackButtonDown => IsEnabled && Devices.WentDown(Key.Escape) && _debugManager.Get is not { IsMenuOpen: true };

    public void OnBindComplete() => EventManager<Input.ChangedEvent>.Invoke(new(Enabled: true));

    /// <summary>A new main receiver gets all input until it unregisters or another one comes.</summary>
    public void Register(IInputReceiver receiver, bool additiveReceiver = false)
    {
        CancelAll();
        Unregister(receiver);
        (additiveReceiver ? _additiveReceivers : _mainReceivers).Add(receiver);
    }

    public void Unregister(IInputReceiver receiver)
    {
        _mainReceivers.Remove(receiver);
        _additiveReceivers.Remove(receiver);
    }

    /// <summary>True for the main receiver that gets the input now, if any does.</summary>
    public bool IsInCharge(IInputReceiver receiver) => _disableCount == 0 && _mainReceivers.Count > 0 && _mainReceivers[^1] == receiver;

    /// <summary>Switches all input off; every call needs an <see cref="EnableInputModule"/>.</summary>
    public void DisableInputModule()
    {
        if (++_disableCount != 1)
        {
            return;
        }

        _disabledModule = EventSystem.Current?.SceneObject.GetInChildren<InputModule>();
        SwitchModule(isOn: false);
    }

    public void EnableInputModule()
    {
        if (_disableCount == 0)
        {
            Log.OW(this, "Input was switched on that nobody had switched off.");
            return;
        }

        if (--_disableCount == 0)
        {
            SwitchModule(isOn: true);
        }
    }

    protected override void OnStep()
    {
        if (EventSystem.Current is { CurrentModule: null })
        {
            CancelAll();
            FingersDown = 0;
            return;
        }

        ReadDevices();
        _dataList.Clear();
        foreach (var pointer in _pointers)
        {
            if (Follow(pointer) is { } data)
            {
                _dataList.Add(data);
            }
        }

        foreach (var pointer in _pointers)
        {
            if (!_fingers.TryGetValue(pointer.Id, out var data))
            {
                continue;
            }

            // A receiver that registers because of this release must not cancel the same pointer.
            if (pointer.IsLeaving)
            {
                _fingers.Remove(pointer.Id);
                _pool.Push(data);
            }

            Send(data, pointer.Phase);
        }
    }

    private void ReadDevices()
    {
        _pointers.Clear();
        FingersDown = 0;
        foreach (var touch in Devices.Touches)
        {
            var pointer = new PointerNow(touch.FingerId, touch.Phase, touch.Position);
            FingersDown += pointer.IsLeaving ? 0 : 1;
            _pointers.Add(pointer);
        }

        if (_pointers.Count == 0)
        {
            ReadButton(0, MouseButton.Left);
            ReadButton(1, MouseButton.Right);
        }
    }

    private void ReadButton(int id, MouseButton button)
    {
        FingersDown += Devices.IsHeld(button) ? 1 : 0;

        if (Devices.WentDown(button))
        {
            _pointers.Add(new PointerNow(id, TouchPhase.Began, Devices.MousePosition));
        }
        else if (Devices.WentUp(button))
        {
            _pointers.Add(new PointerNow(id, TouchPhase.Ended, Devices.MousePosition));
        }
        else if (Devices.IsHeld(button))
        {
            _pointers.Add(new PointerNow(id, TouchPhase.Moved, Devices.MousePosition));
        }
    }

    /// <summary>Null for a pointer that was cancelled: it counts again when it next goes down.</summary>
    private InputData? Follow(PointerNow pointer)
    {
        var position = new Vector3(pointer.Position, 0);
        if (pointer.Phase == TouchPhase.Began)
        {
            if (!_fingers.TryGetValue(pointer.Id, out var pressed))
            {
                pressed = _pool.TryPop(out var released) ? released : new InputData();
                _fingers.Add(pointer.Id, pressed);
            }

            pressed.Begin(pointer.Id, position);
            return pressed;
        }

        if (_fingers.TryGetValue(pointer.Id, out var known))
        {
            known.MoveTo(position);
        }

        return known;
    }

    private void Send(InputData data, TouchPhase phase)
    {
        if (_mainReceivers.Count > 0)
        {
            Send(_mainReceivers[^1], data, phase);
        }

        for (var index = 0; index < _additiveReceivers.Count; index++)
        {
            Send(_additiveReceivers[index], data, phase);
        }
    }

    private void Send(IInputReceiver receiver, InputData data, TouchPhase phase)
    {
        switch (phase)
        {
            case TouchPhase.Began or TouchPhase.Moved or TouchPhase.Stationary when data.Canceled:
                // An earlier receiver has just cancelled the pointer, and all have been told.
                break;
            case TouchPhase.Began:
                receiver.OnInputDown(data, _dataList);
                break;
            case TouchPhase.Ended or TouchPhase.Cancelled:
                data.Canceled |= phase == TouchPhase.Cancelled;
                receiver.OnInputUp(data, _dataList);
                break;
            default:
                receiver.OnInputUpdate(data, _dataList);
                break;
        }
    }

    private void CancelAll()
    {
        if (_fingers.Count == 0)
        {
            return;
        }

        InputData[] canceled = [.. _fingers.Values];
        _fingers.Clear();
        foreach (var data in canceled)
        {
            Send(data, TouchPhase.Cancelled);
            _pool.Push(data);
        }
    }

    private void SwitchModule(bool isOn)
    {
        if (_disabledModule is { IsDestroyed: false } module)
        {
            module.Enabled = isOn;

            // Switched off and on again, the event system drops the module it worked with.
            if (EventSystem.Current is { } eventSystem)
            {
                eventSystem.Enabled = false;
                eventSystem.Enabled = true;
            }
        }

        EventManager<Input.ChangedEvent>.Invoke(new(isOn));
    }

    private readonly record struct PointerNow(int Id, TouchPhase Phase, Vector2 Position)
    {
        public bool IsLeaving => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
    }

    private sealed class InputData : IInputData
    {
        private double _realTimeAtDown;

        public int Id { get; private set; }

        public Vector3 Position { get; private set; }

        public Vector3 PositionAtDown { get; private set; }

        public Vector3 PrevPosition { get; private set; }

        public bool Canceled { get; set; }

        public float TimeSinceDown => (float)(Clock.UnscaledTime - _realTimeAtDown);

        public float DeltaDistanceSinceDown => Vector3.Distance(PositionAtDown, Position);

        public void Begin(int id, Vector3 position)
        {
            Id = id;
            Position = PositionAtDown = PrevPosition = position;
            Canceled = false;
            _realTimeAtDown = Clock.UnscaledTime;
        }

        public void MoveTo(Vector3 position) => (PrevPosition, Position) = (Position, position);
    }
}
