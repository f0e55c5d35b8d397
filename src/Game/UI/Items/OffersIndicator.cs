namespace Bramblemane.Game;

/// <summary>The pip on a button or cell that tells of something new behind it.</summary>
[OnRectangle]
public sealed class OffersIndicator : Component
{
    [Authored]
    private IconContainer[] _icons = [];

    [Required]
    [Authored]
    private Image _iconImageObject = null!;

    public enum State
    {
        None,
        IconNew,
        IconUpdated,
    }

    /// <summary>The last state for which an icon was shown.</summary>
    public State CurrentState { get; private set; }

    /// <summary>A state without an icon hides the pip.</summary>
    public void SetState(State state)
    {
        var icon = Array.Find(_icons, candidate => candidate.State == state);
        _iconImageObject.Sprite = icon?.Sprite;
        _iconImageObject.SceneObject.ActiveSelf = icon?.Sprite is not null;
        CurrentState = icon?.State ?? CurrentState;
    }

    public void ShowNew(bool isNew) => SetState(isNew ? State.IconNew : State.None);

    public void ChangeImageObjectSize(float size) => ((RectTransform)Transform).Size = new Vector2(size);

    /// <summary>The look of one state.</summary>
    public sealed class IconContainer
    {
        public Sprite? Sprite;
        public State State;
    }
}
