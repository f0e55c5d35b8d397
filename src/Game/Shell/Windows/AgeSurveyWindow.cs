using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Asks how old the player is, in a few ranges, and reports the answer when it closes.</summary>
public sealed class AgeSurveyWindow : Window
{
    [Required]
    [Authored]
    private ToggleGroup _toggleGroup = null!;

    /// <summary>Works once an answer is chosen.</summary>
    [Required]
    [Authored]
    private Button _button = null!;

    private string _keyString = "";

    public override void Initialize()
    {
        _button.Interactable = false;
        foreach (var toggle in _toggleGroup.SceneObject.GetAllInChildren<Toggle>())
        {
            toggle.Changed.Add(isOn => OnToggled(toggle, isOn));
        }

        OnWindowClosed += _ => AnalyticsHelper.Event(Events.Misc.Survey, (Keys.Age, _keyString));
    }

    private void OnToggled(Toggle toggle, bool isOn)
    {
        if (isOn)
        {
            _keyString = toggle.SceneObject.GetInChildren<Label>()?.Text ?? "";
            _button.Interactable = true;
            _toggleGroup.AllowsNone = false;
        }
    }
}
