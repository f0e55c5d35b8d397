namespace Bramblemane.Game;

/// <summary>Who speaks in the talks of one runner: the other one on the right, the player on the left.</summary>
public sealed class DialogueBlackboardBoard : FlowBlackboard
{
    public LocalizationKey? RightActorHeader { get; set; }

    public ActorProfile? RightActor { get; set; }

    public LocalizationKey? LeftActorHeader { get; set; }

    /// <summary>Null is the player's rider.</summary>
    public ActorProfile? LeftActor { get; set; }

    /// <summary>Without a header the speaker's own name stands there.</summary>
    public string RightHeaderText => RightActorHeader?.Text ?? RightActor?.FirstName ?? "";
}
