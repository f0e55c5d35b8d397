namespace Bramblemane.Game;

/// <summary>One of the steps towards a foal.</summary>
[OnRectangle]
public class BreedingButton : Component
{
    [Sibling]
    private Button _button = null!;

    /// <summary>Shown until a choice is made.</summary>
    [Authored]
    private SceneObject? _defaultIcon;

    [Authored]
    private SceneObject? _selectionFrame;

    public void ShowSelection(bool isCurrentStep) => _selectionFrame?.ActiveSelf = isCurrentStep;

    public void SetEnabled(bool isEnabled) => _button.Interactable = isEnabled;

    public void HideDefaultIcon() => _defaultIcon?.ActiveSelf = false;
}
