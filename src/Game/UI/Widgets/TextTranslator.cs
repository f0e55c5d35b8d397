namespace Bramblemane.Game;

/// <summary>Fills the placeholders of a text that stands in content, and keeps it from then on.</summary>
[OnRectangle]
public sealed class TextTranslator : Component
{
    [Authored]
    private Label? _text;

    [Authored]
    private LocalizationKey? _translation;

    [Authored]
    private bool _applyOnAwake;

    [Authored]
    private bool _applyOnStart = true;

    private Label? Text => _text ??= SceneObject.GetInChildren<Label>(inactiveToo: true);

    /// <summary>A later change of the language leaves the filled text alone.</summary>
    public void Format(params object?[] replaces)
    {
        (_applyOnAwake, _applyOnStart) = (false, false);
        Text?.Text = _translation?.Format(replaces) ?? "";
    }

    public void Refresh()
    {
        if (_applyOnAwake || _applyOnStart)
        {
            Text?.Text = _translation?.Text ?? "";
        }
    }

    protected override void OnWake()
    {
        if (_applyOnAwake)
        {
            Refresh();
        }
    }

    protected override void OnStart()
    {
        if (_applyOnStart)
        {
            Refresh();
        }
    }
}
