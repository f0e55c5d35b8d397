namespace Bramblemane.Game;

/// <summary>Shows the player whether a gate can be passed.</summary>
public abstract class ChallengeIndicator : Component
{
    public enum PassState
    {
        OutOfRange,
        CanPass,
        CantPass,
    }

    public abstract void SetupIndicator(PassState state, Skill skill);
}
