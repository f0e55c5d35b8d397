namespace Bramblemane.Game;

/// <summary>What makes an animal wild: its fears and what calms them.</summary>
public abstract class WildAnimal : Component
{
    /// <summary>How much room the camera gives it while it is being befriended.</summary>
    public float CameraRadius = 1;
}
