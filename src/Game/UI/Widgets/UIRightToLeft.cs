namespace Bramblemane.Game;

/// <summary>Turns an element around for languages that are read from right to left, and back when the player chooses another.</summary>
[OnRectangle]
public sealed class UIRightToLeft : Component
{
    [Authored]
    private bool _applyOnAwake;

    [Authored]
    private bool _applyOnStart = true;

    [Authored]
    private bool _deactivateSelf;

    /// <summary>Shown in place of what is for left-to-right readers only.</summary>
    [Authored]
    private SceneObject? _activateOther;

    /// <summary>Of three children or more; two stay as they are.</summary>
    [Authored]
    private bool _reverseChildOrder;

    /// <summary>A row of any length, or every row of a grid, is laid out from its other end.</summary>
    [Authored]
    private bool _reverseLayout;

    /// <summary>For children that no layout places: what hangs on the left edge hangs on the right one.</summary>
    [Authored]
    private bool _mirrorChildren;

    // These three change places with what the element has, so turning twice leaves it as it was.
    [Authored]
    private Alignment? _textAlignTo;

    [Authored]
    private Alignment? _layoutAlignTo;

    [Authored]
    private Sprite? _imageReplaceWith;

    private bool _isTurned;

    public bool CanReverseChildOrder => Transform.Children.Count > 2;

    public void Apply()
    {
        if (_isTurned == (Core.Get<LocalizationManager>()?.IsRightToLeftLanguage ?? false))
        {
            return;
        }

        _isTurned = !_isTurned;
        _activateOther?.ActiveSelf = _isTurned;
        TurnChildren();
        SwapLooks();
        if (_deactivateSelf)
        {
            SceneObject.ActiveSelf = !_isTurned;
        }
    }

    protected override void OnWake()
    {
        this.Listen<Localization.ChangedEvent>(OnLanguageChanged);
        if (_applyOnAwake)
        {
            Apply();
        }
    }

    protected override void OnStart()
    {
        if (_applyOnStart)
        {
            Apply();
        }
    }

    private void OnLanguageChanged(Localization.ChangedEvent changed)
    {
        if (_applyOnAwake || _applyOnStart)
        {
            Apply();
        }
    }

    private void TurnChildren()
    {
        for (var index = Transform.Children.Count - 2; _reverseChildOrder && CanReverseChildOrder && index >= 0; index--)
        {
            Transform.Children[index].SiblingIndex = Transform.Children.Count - 1;
        }

        foreach (var child in _mirrorChildren ? Transform.Children.OfType<RectTransform>() : [])
        {
            (child.AnchorMin, child.AnchorMax) = (child.AnchorMin with { X = 1 - child.AnchorMax.X }, child.AnchorMax with { X = 1 - child.AnchorMin.X });
            child.Pivot = child.Pivot with { X = 1 - child.Pivot.X };
            child.AnchoredPosition = child.AnchoredPosition with { X = -child.AnchoredPosition.X };
        }
    }

    private void SwapLooks()
    {
        if (_textAlignTo is { } textAlign && Get<Label>() is { } label)
        {
            (label.Align, _textAlignTo) = (textAlign, label.Align);
        }

        if (_reverseLayout && Get<LayoutGroup>() is { } row)
        {
            row.IsReversed = !row.IsReversed;
            row.Refresh();
        }

        if (_layoutAlignTo is { } layoutAlign && Get<LayoutGroup>() is { } layout)
        {
            (layout.Align, _layoutAlignTo) = (layoutAlign, layout.Align);
            layout.Refresh();
        }

        if (_imageReplaceWith is not null && Get<Image>() is { } image)
        {
            (image.Sprite, _imageReplaceWith) = (_imageReplaceWith, image.Sprite);
        }
    }
}
