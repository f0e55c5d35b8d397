namespace Bramblemane.Game;

/// <summary>The box of a gift, which springs into view and throws off its lid.</summary>
public sealed class GiftBox : Component
{
    [Authored]
    [Required]
    private Transform _lid = null!;

    /// <summary>Where the lid ends, from where it lay.</summary>
    [Authored]
    private Vector3 _lidThrow = new(0.25f, 0.5f, 0.3f);

    public void PlayIntro()
    {
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(1, 0.5f).Eased(Ease.OutBack);
    }

    /// <summary>It gathers itself, bursts open, and is gone when the time is up.</summary>
    public void PlayOutro(float seconds) => new TweenSequence(this)
        .Append(Transform.TweenScale(new Vector3(1.15f, 0.78f, 1.15f), seconds * 0.35f).Eased(Ease.InOutQuad))
        .Append(Transform.TweenScale(1, seconds * 0.3f).Eased(Ease.OutBack))
        .Join(_lid.TweenLocalPosition(_lid.LocalPosition + _lidThrow, seconds * 0.5f).Eased(Ease.OutCubic))
        .Join(_lid.TweenTurnBy(new Vector3(35, 40, -30), seconds * 0.5f))
        .Append(Transform.TweenScale(0, seconds * 0.3f).Eased(Ease.InBack));
}
