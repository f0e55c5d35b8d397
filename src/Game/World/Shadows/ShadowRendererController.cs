/*
 * Moves a shadow quad in the late step to the ground below the origin of the ShadowController
 * found among its parents. Waking throws without that controller, and dresses the quad's renderer
 * if there is one. After that the quad is placed, turned and faded again only when the origin's
 * version has changed.
 */
namespace Bramblemane.Game;

/// <summary>Keeps the quad of a shadow on the ground under whoever moves.</summary>
public sealed class ShadowRendererController : Component
{
    private static readonly Vector3 AboveFeet = new(0, 0.3f, 0);

    private ShadowController _shadowController = null!;
    private Material? _shadowMat;
    private int _placedVersion = -1;

    protected override void OnWake()
    {
        _shadowController = SceneObject.GetInParents<ShadowController>()
            ?? throw new InvalidOperationException($"{this} needs a {nameof(ShadowController)} above it.");
        _shadowMat = Get<Renderer>() is { } quad ? _shadowController.Dress(quad) : null;
    }

    protected override void OnLateStep()
    {
        var origin = _shadowController.Origin;
        if (origin.Version == _placedVersion || !_shadowController.FindGround(origin.Position + AboveFeet, out var ground))
        {
            return;
        }

        // Stored only once ground was found, so a miss leaves the quad where it was and the next
        // step tries again.
        _placedVersion = origin.Version;
        var offset = _shadowController.PositionOffset;
        var aside = (ground.Normal * _shadowController.Height) + (origin.Forward * offset.X) + (origin.Right * offset.Z);
        Transform.SetPose((origin.Position with { Y = ground.Point.Y }) + aside, Turn.Look(-ground.Normal, origin.Forward));
        _shadowController.Fade(_shadowMat, Vector3.Distance(origin.Position, ground.Point));
    }
}
