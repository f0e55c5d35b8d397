namespace Bramblemane.Game;

/// <summary>A button that looks on or off. A press only tells the owner of the row, who decides which one is on.</summary>
[OnRectangle]
public class UIToggleButton : Component
{
    [Required]
    [Authored]
    private Sprite _normalState = null!;

    [Authored]
    private Sprite? _pressedState;

    [Required]
    [Authored]
    private Sprite _selectedState = null!;

    /// <summary>The looks of its text, if they differ.</summary>
    [Authored]
    private TextStyle? _normalStyle;

    [Authored]
    private TextStyle? _selectedStyle;

    [Authored]
    private bool _isOn;

    [Sibling]
    private Button _button = null!;

    public event Action<UIToggleButton>? OnValueChanged;

    /// <summary>Whether there is a reason to show it; for those that are only there at times.</summary>
    public virtual bool ConditionsFulfilled => false;

    public bool IsOn
    {
        get => _isOn;
        set
        {
            _isOn = value;
            ShowState();
        }
    }

    protected override void OnWake()
    {
        _button.PressedSprite = _pressedState;
        _button.Clicked.Add(_ => OnValueChanged?.Invoke(this));
        ShowState();
    }

    private void ShowState()
    {
        Get<Image>()?.Sprite = _isOn ? _selectedState : _normalState;
        if ((_isOn ? _selectedStyle : _normalStyle) is { } style)
        {
            SceneObject.GetInChildren<Label>(inactiveToo: true)?.Style = style;
        }
    }
}
