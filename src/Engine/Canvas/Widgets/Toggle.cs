namespace Bramblemane.Engine;

/// <summary>Is on or off. Within a group only one is on at a time.</summary>
[ShortForm(nameof(OnChange))]
public class Toggle : Widget, IPointerClick, ISubmit
{
    /// <summary>Shown while it is on, such as a tick.</summary>
    public SceneObject? Mark;

    /// <summary>Looks of its image and label in both states; what is left out does not change.</summary>
    public Sprite? OnSprite;

    public Sprite? OffSprite;

    public TextStyle? OnStyle;

    public TextStyle? OffStyle;

    [Authored]
    private ToggleGroup? _group;

    [Authored]
    private bool _isOn;

    public Operation? OnChange;

    public Listeners<bool> Changed { get; } = new();

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Remove(this);
            _group = value;
            _group?.Add(this);
        }
    }

    /// <summary>Setting it reports every change before it returns, that of the toggle it switches off included.</summary>
    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value || (!value && _group is not null && !_group.LetsGo(this)))
            {
                return;
            }

            _isOn = value;
            if (value)
            {
                _group?.SwitchOffOthers(this);
            }

            Show();
            Report(value);
        }
    }

    /// <summary>Calls all listeners, as a change does.</summary>
    public void Report(bool isOn)
    {
        OnChange?.Call(this, isOn);
        Changed.Invoke(isOn, this);
    }

    /// <summary>Sets the state without calling a listener.</summary>
    public void SetQuietly(bool isOn)
    {
        _isOn = isOn;
        Show();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.PointerId >= PointerEvent.LeftMouse)
        {
            OnSubmit();
        }
    }

    public void OnSubmit()
    {
        if (CanBeUsed)
        {
            IsOn = !IsOn;
        }
    }

    public override void CheckContent(Action<string, string> report) => CheckOperation(OnChange, nameof(OnChange), report);

    protected internal override void OnEnable()
    {
        base.OnEnable();
        _group?.Add(this);
        Show();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        _group?.Remove(this);
    }

    private void Show()
    {
        Mark?.ActiveSelf = _isOn;
        if ((_isOn ? OnSprite : OffSprite) is { } sprite && Get<Image>() is { } image)
        {
            image.Sprite = sprite;
        }

        if ((_isOn ? OnStyle : OffStyle) is { } style && SceneObject.GetInChildren<Label>() is { } label)
        {
            label.Style = style;
        }
    }
}

/// <summary>Keeps at most one of its toggles on.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether the player may switch the last one off.</summary>
    public bool AllowsNone;

    internal void Add(Toggle toggle)
    {
        if (_toggles.Contains(toggle))
        {
            return;
        }

        _toggles.Add(toggle);
        if (toggle.IsOn)
        {
            SwitchOffOthers(toggle);
        }
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    /// <summary>The last toggle that is on stays on, unless another one takes its place.</summary>
    internal bool LetsGo(Toggle toggle) => AllowsNone || _toggles.Exists(other => other != toggle && other.IsOn) || !_toggles.Contains(toggle);

    internal void SwitchOffOthers(Toggle chosen)
    {
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle != chosen)
            {
                toggle.IsOn = false;
            }
        }
    }
}
