/*
 * Looks up the label among its parents on waking, and on Copy puts that label's text on the
 * clipboard and runs the info box through fade in, hold and fade out. IsAnimating is set for the
 * whole run and cleared by HideInfo, which also sets the hidden state at the start.
 */
namespace Bramblemane.Game;

/// <summary>Copies the text it belongs to, and says so for a moment.</summary>
[OnRectangle]
public sealed class CopyToClipboard : Component
{
    [Required]
    [Authored]
    private CanvasGroup _infoBox = null!;

    [Authored]
    private float _fadeInDuration = 0.2f;

    [Authored]
    private float _showInfoForDuration = 1;

    [Authored]
    private float _fadeOutDuration = 0.2f;

    [Authored]
    private Ease _fadeInEase = Ease.InSine;

    [Authored]
    private Ease _fadeOutEase = Ease.OutSine;

    private Label? _textToCopy;

    public bool IsAnimating { get; private set; }

    public void Copy()
    {
        // A repeated call during the run copies nothing, even if the text has changed since; with
        // the default times that lasts 0.2 + 1 + 0.2 = 1.4 s.
        if (_textToCopy is null || IsAnimating)
        {
            return;
        }

        Clipboard.Text = _textToCopy.Text;
        IsAnimating = true;
        _infoBox.SceneObject.ActiveSelf = true;
        new TweenSequence(SceneObject)
            .Append(Fade(1, _fadeInDuration).Eased(_fadeInEase))
            .Hold(_showInfoForDuration)
            .Append(Fade(0, _fadeOutDuration).Eased(_fadeOutEase))
            .OnComplete(HideInfo);
    }

    protected override void OnWake()
    {
        _textToCopy = SceneObject.GetInParents<Label>();
        HideInfo();
    }

    private ValueTween<float> Fade(float alpha, float seconds) =>
        Tweens.Move(SceneObject, () => _infoBox.Alpha, value => _infoBox.Alpha = value, alpha, seconds);

    private void HideInfo()
    {
        IsAnimating = false;
        _infoBox.Alpha = 0;
        _infoBox.SceneObject.ActiveSelf = false;
    }
}
