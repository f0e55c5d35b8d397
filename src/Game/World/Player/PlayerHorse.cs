namespace Bramblemane.Game;

/// <summary>Lets the player ride.</summary>
public sealed class PlayerHorse : Component
{
    /// <summary>The horse that the player sits on, or null.</summary>
    public Horse? MountedHorse { get; private set; }

    public bool IsMounted => MountedHorse is not null;
}
