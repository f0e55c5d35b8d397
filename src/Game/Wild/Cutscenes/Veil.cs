namespace Bramblemane.Game;

/// <summary>Covers the screen for the moment in which a scene goes, then fades and is gone.</summary>
[OnRectangle]
public sealed class Veil : Component
{
    [Sibling]
    private CanvasGroup _group = null!;

    [Authored]
    private float _seconds = 0.7f;

    protected override void OnWake() =>
        Tweens.Count(this, 1, 0, _seconds, alpha => _group.Alpha = alpha).Eased(Ease.InQuad).Unscaled().OnComplete(SceneObject.Destroy);
}
