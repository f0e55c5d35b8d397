namespace Bramblemane.Game;

/// <summary>Turns an element around for languages that are read from right to left.</summary>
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

    [Authored]
    private bool _reverseChildOrder;

    [Authored]
    private Alignment? _textAlignTo = null;

    [Authored]
    private Alignment? _layoutAlignTo = null;

    [Authored]
    private Sprite? _imageReplaceWith;

    private bool _isApplied;

    public void Apply()
    {
        if (_isApplied || Core.Get<LocalizationManager>() is not { IsRightToLeftLanguage: true })
        {
            return;
        }

        _isApplied = true;
        _activateOther?.ActiveSelf = true;
        if (_reverseChildOrder)
        {
            for (var index = Transform.Children.Count - 2; index >= 0; index--)
            {
                Transform.Children[index].SiblingIndex = Transform.Children.Count - 1;
            }
        }

        if (_textAlignTo is { } align)
        {
            Get<Label>()?.Align = align;
        }

        if (_layoutAlignTo is { } layoutAlign)
        {
            Get<LayoutGroup>()?.Align = layoutAlign;
        }

        if (_imageReplaceWith is not null)
        {
            Get<Image>()?.Sprite = _imageReplaceWith;
        }

        if (_deactivateSelf)
        {
            SceneObject.ActiveSelf = false;
        }
    }

    protected override void OnWake()
    {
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
}
