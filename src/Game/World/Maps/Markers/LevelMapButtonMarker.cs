namespace Bramblemane.Game;

/// <summary>Makes a marker one that can be clicked.</summary>
[OnRectangle]
public sealed class LevelMapButtonMarker : Component
{
    [Authored]
    [Required]
    private Button _button = null!;

    private Action? _click;

    public void Register(Action callback) => (_click, _button.SceneObject.ActiveSelf) = (callback, true);

    public void OnClick() => _click?.Invoke();
}
