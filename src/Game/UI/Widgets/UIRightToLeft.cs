namespace Bramblemane.Game;

/// <summary>
/// For the rare element that is not simply turned around with everything else for those who read from the right: it says
/// itself what is different then.
/// </summary>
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
        for (var index = Transform.Children.Count - 2; _reverseChildOrder && CanReverseChildOrder && index >= 0; index--)
        {
            Transform.Children[index].SiblingIndex = Transform.Children.Count - 1;
        }

        SwapLooks();
        if (_deactivateSelf)
        {
            SceneObject.ActiveSelf = !_isTurned;
        }
    }

    protected override void OnWake()
    {
        ((RectTransform)Transform).FollowsReading = false;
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

    private void SwapLooks()
    {
        if (_textAlignTo is { } textAlign && Get<Label>() is { } label)
        {
            (label.Align, _textAlignTo) = (textAlign, label.Align);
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
