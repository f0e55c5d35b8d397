namespace Bramblemane.Game;

/// <summary>A speech bubble that explains an element; it opens to the side where there is room.</summary>
[OnRectangle]
public sealed class Tooltip : Component
{
    [Required]
    [Authored]
    private Label _header = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    /// <summary>Mirrored when the tooltip changes sides.</summary>
    [Required]
    [Authored]
    private Transform _backing = null!;

    /// <summary>Holds the texts, which move instead.</summary>
    [Required]
    [Authored]
    private Transform _content = null!;

    [Required]
    [Authored]
    private Transform _positionRight = null!;

    [Required]
    [Authored]
    private Transform _positionLeft = null!;

    private int _direction = 1;

    public bool IsVisible => SceneObject.ActiveSelf;

    public void Show(string header, string body)
    {
        _header.ShowText(header);
        _body.ShowText(body);
        Transform.SiblingIndex = Transform.Parent!.Children.Count - 1;
        SceneObject.ActiveSelf = true;
    }

    public void Hide() => SceneObject.ActiveSelf = false;

    /// <summary>For an element at the left edge.</summary>
    public void FlipLeft() => Flip(-1, _positionLeft.LocalPosition);

    public void FlipRight() => Flip(1, _positionRight.LocalPosition);

    private void Flip(int direction, Vector3 position)
    {
        if (direction == _direction)
        {
            return;
        }

        _direction = direction;
        _backing.LocalScale = _backing.LocalScale with { X = direction };
        _content.LocalPosition = position with { Z = 0 };
    }
}
