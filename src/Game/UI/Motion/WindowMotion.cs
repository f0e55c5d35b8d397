namespace Bramblemane.Game;

/// <summary>How windows arrive.</summary>
public static class WindowMotion
{
    /// <summary>Drops a panel onto the screen.</summary>
    public static void BounceIn(this Transform panel)
    {
        var size = panel.LocalScale;
        panel.LocalScale = size * 1.25f;
        panel.TweenScale(size, 0.5f).Eased(Ease.OutBounce).Unscaled();
    }
}
