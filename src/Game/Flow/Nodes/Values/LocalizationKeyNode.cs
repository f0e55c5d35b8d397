namespace Bramblemane.Game;

/// <summary>A text in the player's language.</summary>
public sealed class LocalizationKeyNode : FlowBaseNode
{
    [Required]
    public Input<LocalizationKey> Text;

    [Output]
    public string Output => (Text.Read() ?? throw NodeError("Text input is null")).Text;
}
