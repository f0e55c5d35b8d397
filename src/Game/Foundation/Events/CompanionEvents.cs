namespace Bramblemane.Game;

/// <summary>The small animal at the player's side.</summary>
public static class Companion
{
    /// <summary>Another companion walks along, or none does.</summary>
    public record struct ChangedEvent(BasePet? Companion);

    public record struct ChangeStateEvent(
        CritterController.CritterAIStates State, CritterController.CritterAIStates FromState, Critter Critter);
}
