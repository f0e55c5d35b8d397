namespace Bramblemane.Game;

/// <summary>The way in which the player sets a gate going.</summary>
public abstract class ChallengeActivator : Component
{
    /// <summary>True while the player is near the gate.</summary>
    public bool Active { get; set; }

    [Authored]
    [Required]
    protected Challenge Challenge { get; private set; } = null!;
}
