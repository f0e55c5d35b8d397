namespace Bramblemane.Game;

/// <summary>Lets people speak and the player answer.</summary>
public sealed class DialogueManager : Component
{
    /// <summary>Seconds for which taps are ignored after something new to read has appeared.</summary>
    [Authored]
    public float ClickCooldown { get; private set; } = 0.25f;
}
