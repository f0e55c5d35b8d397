using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Something the player can press. It gives way under the pointer, and looks dull while it cannot be used.</summary>
[OnRectangle]
public abstract class Widget : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IChecksContent
{
    private const float HoveredScale = 1.03f;
    private const float PressedScale = 0.95f;
    private const float Quickness = 0.35f;

    /// <summary>Whether the whole widget grows under the mouse and shrinks under a press.</summary>
    public bool GivesWay = true;

    /// <summary>Shown by the widget's own image while it is pressed; none leaves the image as it is.</summary>
    public Sprite? PressedSprite;

    private Sprite? _restingSprite;
    private Vector3 _restingScale;
    private bool _isMoving;

    [Authored]
    public bool Interactable { get; set; } = true;

    public RectTransform Rectangle => (RectTransform)Transform;

    protected bool IsPressed { get; private set; }

    protected bool IsHovered { get; private set; }

    /// <summary>True when neither the widget itself nor a group above it forbids to use it.</summary>
    public bool CanBeUsed => Interactable && IsActiveAndEnabled && CanvasGroup.AllowsUse(Transform);

    /// <summary>
    /// Where the pointer can press the widget that says <paramref name="text"/>, or whose object is called so; null when
    /// none can be used or something covers it. Scripted players find their way by it.
    /// </summary>
    public static Vector2? FindPlace(string text)
    {
        foreach (var widget in SceneLoader.FindAll<Widget>().Where(widget => widget.CanBeUsed && widget.Says(text)))
        {
            var place = widget.Rectangle.WorldRect.Center;
            for (var top = EventSystem.Current?.FindTop(place)?.Transform; top is not null; top = top.Parent)
            {
                if (top == widget.Transform)
                {
                    return place;
                }
            }
        }

        return null;
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.PointerId < PointerEvent.LeftMouse || !CanBeUsed)
        {
            return;
        }

        EventSystem.Current?.Select(SceneObject);
        IsPressed = true;
        if (PressedSprite is not null && _restingSprite is null && Get<Image>() is { Sprite: { } resting } image)
        {
            (_restingSprite, image.Sprite) = (resting, PressedSprite);
        }

        GiveWay();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        IsPressed = false;
        ShowRestingSprite();
        GiveWay();
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        IsHovered = CanBeUsed && pointer.PointerId == PointerEvent.LeftMouse;
        GiveWay();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        IsHovered = false;
        GiveWay();
    }

    public virtual void OnSelect()
    {
    }

    public virtual void CheckContent(Action<string, string> report)
    {
    }

    protected internal override void OnEnable() => Rectangle.Widget = this;

    protected internal override void OnDisable()
    {
        Rectangle.Widget = null;
        (IsPressed, IsHovered) = (false, false);
        ShowRestingSprite();
        if (_isMoving)
        {
            _isMoving = false;
            Transform.LocalScale = _restingScale;
        }
    }

    protected static void CheckOperation(Operation? operation, string field, Action<string, string> report)
    {
        if (operation?.FindMistake() is { } mistake)
        {
            report(field, mistake);
        }
    }

    private void ShowRestingSprite()
    {
        if (_restingSprite is not null && Get<Image>() is { } image)
        {
            image.Sprite = _restingSprite;
        }

        _restingSprite = null;
    }

    private void GiveWay()
    {
        if (_isMoving || !GivesWay || !IsActiveAndEnabled || (!IsPressed && !IsHovered))
        {
            return;
        }

        _isMoving = true;
        _restingScale = Transform.LocalScale;
        StartRoutine(CoGiveWay());
    }

    private IEnumerator<Wait?> CoGiveWay()
    {
        var share = 1f;
        while (true)
        {
            var wanted = IsPressed ? PressedScale : IsHovered ? HoveredScale : 1;
            share += (wanted - share) * Quickness;
            if (MathF.Abs(wanted - share) < 0.002f)
            {
                share = wanted;
            }

            Transform.LocalScale = _restingScale * new Vector3(share, share, 1);
            if (share == 1 && wanted == 1)
            {
                _isMoving = false;
                yield break;
            }

            yield return null;
        }
    }

    private bool Says(string text) =>
        SceneObject.Name == text || SceneObject.GetAllInChildren<Label>().Any(label => label.Text == text);
}
