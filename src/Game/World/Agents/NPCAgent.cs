namespace Bramblemane.Game;

/// <summary>
/// Lets the player do something with an object of the world: tap it, walk up to it, activate it. Its questions are asked in
/// every step while the player is near.
/// </summary>
public abstract class NPCAgent : Component
{
    /// <summary>The player may walk up to the object to activate it.</summary>
    public virtual bool CanNavigateTo => true;

    /// <summary>A tap on the object is meant for this agent.</summary>
    public virtual bool CanClickOn => true;

    public virtual bool CanActivate => true;

    public virtual InteractionType InteractionType => InteractionType.Take;

    /// <summary>False for agents near which the player's sidekick withdraws.</summary>
    [Authored]
    public bool CanSeePlayerCompanion { get; private set; } = true;

    public abstract void Activate();
}
