namespace Bramblemane.Game;

/// <summary>A place in the world that asks for a skill.</summary>
public abstract class Challenge : Component
{
    public abstract SkillGateType Type { get; }

    /// <summary>Whether the animal that the player is with can do it.</summary>
    public abstract bool CanActivateChallenge { get; }
}
