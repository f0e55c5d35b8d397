namespace Bramblemane.Game;

/// <summary>Lets the water that a camera shows lap round stones and posts.</summary>
public sealed class ActivateDepthBuffer : Component
{
    /// <summary>The one beside it when there is none.</summary>
    [Authored]
    private Camera? _depthCamera;

    protected override void OnEnable() => (_depthCamera ?? Get<Camera>())?.RendersDepth = true;
}
