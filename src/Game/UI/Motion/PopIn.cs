namespace Bramblemane.Game;

/// <summary>Lets a panel spring up when its window opens.</summary>
[OnRectangle]
public sealed class PopIn : Component
{
    private const float Seconds = 0.22f;

    protected override void OnWake()
    {
        var size = Transform.LocalScale;
        Transform.LocalScale = size * 0.86f;
        Transform.TweenScale(size, Seconds).Eased(Ease.OutBack).Unscaled();
    }
}
