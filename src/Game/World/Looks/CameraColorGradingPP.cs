namespace Bramblemane.Game;

/// <summary>Gives all that the camera beside it shows another mood, as long as it is switched on.</summary>
public sealed class CameraColorGradingPP : Component
{
    /// <summary>One that extends "graded".</summary>
    [Authored]
    [Required]
    private Material? _material;

    protected override void OnEnable() => Get<Camera>()?.Grading = _material;

    protected override void OnDisable() => Get<Camera>()?.Grading = null;
}
