namespace Bramblemane.Game;

/// <summary>What the game makes of taps and presses. The devices themselves are <see cref="Engine.Input"/>.</summary>
public static class Input
{
    /// <summary>The interface began or ceased to take input.</summary>
    public record struct ChangedEvent(bool Enabled);

    public record struct TappedNPCEvent(NPCAgent NPCAgent);
}
