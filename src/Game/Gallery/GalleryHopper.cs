namespace Bramblemane.Game;

/// <summary>Rises with its ease, shakes itself and hops home, again and again, so that one can compare eases.</summary>
public sealed class GalleryHopper : Component
{
    public Ease Ease;

    protected override void OnStart() => new TweenSequence(this)
        .Append(Transform.TweenPosition(Transform.Position + new Vector3(0, 2.5f, 0), 2).Eased(Ease))
        .Append(Transform.ShakeTurn(0.5f, new Vector3(15)))
        .Append(Transform.TweenJump(Transform.Position, height: 0.8f, jumps: 1, 1).Eased(Ease.Linear))
        .Append(Transform.PunchScale(new Vector3(0.25f, -0.25f, 0.25f), 0.5f))
        .Hold(1)
        .Repeated();
}
